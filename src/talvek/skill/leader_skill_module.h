#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// What leaders teach their troops.
class LeaderSkillModule : public Module {
  public:
    static LeaderSkillModule& instance();

    void showPanel();
};

}  // namespace talvek
