#include "talvek/battle/battle_list_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(BattleListModule)

void BattleListModule::setInstType(std::int32_t) {
    notBuilt("BattleListModule.setInstType");
}

void BattleListModule::showList() {
    notBuilt("BattleListModule.showList");
}

void BattleListModule::initCurrPanelState() {
    notBuilt("BattleListModule.initCurrPanelState");
}

}  // namespace talvek
