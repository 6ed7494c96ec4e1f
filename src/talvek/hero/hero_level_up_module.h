#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Heroes gain experience by swallowing other cards.
class HeroLevelUpModule : public Module {
  public:
    static HeroLevelUpModule& instance();

    void setPanelOpenedByOtherModule(const std::string& resumePanel);  // where cancelling leads
    void showPanelHeroSelect();
};

}  // namespace talvek
