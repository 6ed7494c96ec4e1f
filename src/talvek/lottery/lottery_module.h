#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Where the player draws new heroes.
class LotteryModule : public Module {
  public:
    static LotteryModule& instance();

    void refreshByReconnect();
};

}  // namespace talvek
