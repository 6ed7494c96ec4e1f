#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Where the player draws new heroes.
class LotteryModule : public Module {
  public:
    static LotteryModule& instance();

    void refreshByReconnect();
    void showLotteryPanel();
    int lotteryTimes();  // the draws that the player can pay for
};

}  // namespace talvek
