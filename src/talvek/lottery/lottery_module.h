#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct LotteryEvent;
struct SLotteryErrorCode;
struct SLotteryResponse;

// Where the player draws new heroes, one or ten at a time, for loyalty or for gold. The server draws. The
// cards are the player's as soon as its answer is there, whether or not he watches them turn.
class LotteryModule : public Module {
  public:
    static LotteryModule& instance();
    LotteryModule();

    void showLotteryPanel();
    void refreshByReconnect();
    int lotteryTimes() const;  // the single draws that the player can pay for

    // The tutorial calls these for the player.
    void shuWuCashLottery(const LotteryEvent& event);
    void weiQunxiongCashLottery(const LotteryEvent& event);

  private:
    void onRequestLoyaltyLottery(const LotteryEvent& event);
    void onRequestLottery(std::int32_t type, std::int32_t times);
    void onLotteryResponse(const SLotteryResponse& answer);
    void onLotteryError(const SLotteryErrorCode& error);
    void onClickConfirm();
    void onReturnMallEntrance();
};

}  // namespace talvek
