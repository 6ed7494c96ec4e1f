#include "talvek/battle/battle_list_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

BattleListModule& BattleListModule::instance() {
    return stage::World::current().get<BattleListModule>();
}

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
