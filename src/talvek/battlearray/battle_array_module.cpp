#include "talvek/battlearray/battle_array_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

BattleArrayModule& BattleArrayModule::instance() {
    return stage::World::current().get<BattleArrayModule>();
}

void BattleArrayModule::showPanel() {
    notBuilt("BattleArrayModule.showPanel");
}

}  // namespace talvek
