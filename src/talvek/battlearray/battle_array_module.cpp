#include "talvek/battlearray/battle_array_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(BattleArrayModule)

void BattleArrayModule::showPanel() {
    notBuilt("BattleArrayModule.showPanel");
}

}  // namespace talvek
