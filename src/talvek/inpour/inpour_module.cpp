#include "talvek/inpour/inpour_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(InpourModule)

void InpourModule::showInpourPanel(const std::string&) {
    notBuilt("InpourModule.showInpourPanel");
}

void InpourModule::showPanelByOtherModule() {
    notBuilt("InpourModule.showPanelByOtherModule");
}

int InpourModule::extraBattleSweepTimesOfLegendBox() {
    return notBuilt("InpourModule.extraBattleSweepTimesOfLegendBox");
}

int InpourModule::extraArenaTimesOfLegendBox() {
    return notBuilt("InpourModule.extraArenaTimesOfLegendBox");
}

}  // namespace talvek
