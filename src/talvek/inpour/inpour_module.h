#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Buying gold.
class InpourModule : public Module {
  public:
    static InpourModule& instance();

    void showInpourPanel(const std::string& channel);  // with the offers of that channel
    void showPanelByOtherModule();                     // for dialogs that say that gold is short
    int extraBattleSweepTimesOfLegendBox();
    int extraArenaTimesOfLegendBox();
};

}  // namespace talvek
