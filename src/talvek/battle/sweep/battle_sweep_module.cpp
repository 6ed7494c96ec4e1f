#include "talvek/battle/sweep/battle_sweep_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(BattleSweepModule)

void BattleSweepModule::showPanelBattleSweep() {
    notBuilt("BattleSweepModule.showPanelBattleSweep");
}

}  // namespace talvek
