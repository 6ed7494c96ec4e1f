#include "talvek/battle/fight_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(FightModule)

bool FightModule::isInFight() const {
    return notBuilt("FightModule.isInFight");
}

bool FightModule::isFightPlaying() const {
    return notBuilt("FightModule.isFightPlaying");
}

void FightModule::setBattle(std::int32_t, const std::string&, const std::string&) {
    notBuilt("FightModule.setBattle");
}

void FightModule::sendNewBattleMsg() {
    notBuilt("FightModule.sendNewBattleMsg");
}

void FightModule::forceLeaveFight() {
    notBuilt("FightModule.forceLeaveFight");
}

void FightModule::setEditorDataUpdateTag() {
    notBuilt("FightModule.setEditorDataUpdateTag");
}

void FightModule::refreshByReconnect() {
    notBuilt("FightModule.refreshByReconnect");
}

}  // namespace talvek
