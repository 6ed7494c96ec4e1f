#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Wins five-star stages of the hero campaign again, many at once and without a fight.
class BattleSweepModule : public Module {
  public:
    static BattleSweepModule& instance();

    void showPanelBattleSweep();
};

}  // namespace talvek
