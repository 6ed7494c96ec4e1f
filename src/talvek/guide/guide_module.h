#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The tutorial: what the player is shown next.
class GuideModule : public Module {
  public:
    static GuideModule& instance();

    void checkGuideStep();   // back at home
    void showGuideStep01();  // for a new player
};

}  // namespace talvek
