#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The order of battle, which the player settles before a fight.
class TacticalModule : public Module {
  public:
    static TacticalModule& instance();

    void resetAfterConnection();
};

}  // namespace talvek
