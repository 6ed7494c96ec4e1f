#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "talvek/core/value.h"

namespace talvek {

struct SInpourInfo;
struct SInpourResponse;

// What the player has bought with real money so far. The server knows it for sure; this copy answers the
// questions of the recharge, VIP and bonus screens.
class InpourDynamicData {
  public:
    void initByMsg(const SInpourInfo& info);

    // Midnights since the last purchase; -1 without any purchase. Both are good for 30 days.
    std::int32_t monthCardPassday() const;
    std::int32_t legendBoxPassday() const;
    bool monthCardOverdue() const;
    bool legendBoxOverdue() const;

    bool firstInpour() const;  // the next gold pack is the player's first, which counts more
    std::int32_t addTotalInpourCash() const;
    void addInpourCash(const SInpourResponse& credit);
    void addCash(std::int32_t cash);

    std::int32_t monthCardTotalInpour = 0;
    std::int32_t legendBoxTotalInpour = 0;  // gold from this run's boxes, and from one earlier box
    double lastMonthlyInpourTime = 0;
    double lastLegendBoxBuyTime = 0;
    std::int32_t activityInpour = 0;  // within the running activities
    std::int32_t activityConsum = 0;
    std::string currentInpourActivityID;
    std::string currentConsumeActivityID;
    std::vector<Value> inpourRewardRecord;
    std::vector<Value> consumeRewardRecord;

  private:
    std::int32_t inpourTotalCash_ = -1;  // unknown until the first login
};

}  // namespace talvek
