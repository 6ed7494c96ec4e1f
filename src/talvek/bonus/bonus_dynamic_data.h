#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace talvek {

struct LotteryTypeData;
struct SBonusLoginInfo;
struct SLotteryResponse;

// What the player has had from the bonus centre.
class BonusDynamicData {
  public:
    // The lines received of each bonus. A bonus without an entry has given nothing yet.
    using Received = std::map<std::string, std::vector<std::string>>;

    void initByLoginMsgInfo(const SBonusLoginInfo& info);

    // Bonuses for drawing cards begin anew every day, and so do those of the month card and the legend box.
    void checkDayTimePoint();
    void addLotteryTimes(const LotteryTypeData& lottery, const SLotteryResponse& message);
    std::int32_t readCashLotteryTimes(std::int32_t bonusType) const;

    std::int32_t loginTimes = 0;
    Received receiveBonusIdList;

  private:
    void addPreReceivedBonus();
    void clearOldCashLotBonus();

    double lastResetCashLotBonusTime_ = 0;
    std::map<std::string, std::int32_t> lotteryTimes_;  // by lottery type, as far as they count
};

}  // namespace talvek
