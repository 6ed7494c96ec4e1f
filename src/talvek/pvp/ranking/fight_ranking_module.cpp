#include "talvek/pvp/ranking/fight_ranking_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(FightRankingModule)

void FightRankingModule::showFightRanking() {
    notBuilt("FightRankingModule.showFightRanking");
}

void FightRankingModule::refreshAfterReconnect() {
    notBuilt("FightRankingModule.refreshAfterReconnect");
}

}  // namespace talvek
