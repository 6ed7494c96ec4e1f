#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The choice of a formation, each with a lineup of its own.
class BattleArrayModule : public Module {
  public:
    static BattleArrayModule& instance();

    void showPanel();
};

}  // namespace talvek
