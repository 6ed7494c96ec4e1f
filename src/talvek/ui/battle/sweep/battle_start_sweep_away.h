#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// What a sweep will do and cost, with its four switches and the button that starts it.
class BattleStartSweepAway : public DisplayBase {
  public:
    explicit BattleStartSweepAway(stage::Callback<void()> onBack);

    void setBattleSum(std::int32_t sweeps);
    void setFreeBattleSum(std::int32_t sweeps);
    void setTotalNeedCash(std::int32_t cash);
    void setOffAndOn(std::int32_t switchCode, bool on);  // raises nothing
};

}  // namespace talvek
