#include "talvek/rank/rank_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(RankModule)

void RankModule::showRankPanel() {
    notBuilt("RankModule.showRankPanel");
}

std::int32_t RankModule::paradeAmount() {
    return notBuilt("RankModule.paradeAmount");
}

}  // namespace talvek
