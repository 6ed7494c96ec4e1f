#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The world bosses, whom all players fight together.
class BossModule : public Module {
  public:
    static BossModule& instance();

    void showPanel();
};

}  // namespace talvek
