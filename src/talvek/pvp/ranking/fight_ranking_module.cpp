#include "talvek/pvp/ranking/fight_ranking_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

FightRankingModule& FightRankingModule::instance() {
    return stage::World::current().get<FightRankingModule>();
}

void FightRankingModule::refreshAfterReconnect() {
    notBuilt("FightRankingModule.refreshAfterReconnect");
}

}  // namespace talvek
