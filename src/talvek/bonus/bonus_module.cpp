#include "talvek/bonus/bonus_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

BonusModule& BonusModule::instance() {
    return stage::World::current().get<BonusModule>();
}

void BonusModule::refreshByReconnect() {
    notBuilt("BonusModule.refreshByReconnect");
}

void BonusModule::showBonusPanel() {
    notBuilt("BonusModule.showBonusPanel");
}

void BonusModule::initPanelHomeBonusAmount() {
    notBuilt("BonusModule.initPanelHomeBonusAmount");
}

}  // namespace talvek
