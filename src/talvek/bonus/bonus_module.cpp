#include "talvek/bonus/bonus_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(BonusModule)

void BonusModule::refreshByReconnect() {
    notBuilt("BonusModule.refreshByReconnect");
}

void BonusModule::showBonusPanel() {
    notBuilt("BonusModule.showBonusPanel");
}

void BonusModule::initPanelHomeBonusAmount() {
    notBuilt("BonusModule.initPanelHomeBonusAmount");
}

void BonusModule::updateBonusStateOnBattleHero() {
    notBuilt("BonusModule.updateBonusStateOnBattleHero");
}

void BonusModule::updateBonusState(std::int32_t, const std::string&) {
    notBuilt("BonusModule.updateBonusState");
}

void BonusModule::updateBonusStateOnInpour() {
    notBuilt("BonusModule.updateBonusStateOnInpour");
}

}  // namespace talvek
