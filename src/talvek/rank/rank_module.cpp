#include "talvek/rank/rank_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

RankModule& RankModule::instance() {
    return stage::World::current().get<RankModule>();
}

void RankModule::showRankPanel() {
    notBuilt("RankModule.showRankPanel");
}

std::int32_t RankModule::paradeAmount() {
    return notBuilt("RankModule.paradeAmount");
}

}  // namespace talvek
