#pragma once

#include "talvek/ui/pvp/ranking_ui_data.h"

namespace talvek {

// A row of the fighting-power ranking.
struct FightRankingUiData : RankingUiData {
    std::string OfficialRankName;
    std::int32_t praiseNum = 0;  // likes received
    std::int32_t CombatPowerPoint = 0;
};

using FightRankingItemEvent = RowEvent<FightRankingUiData>;

}  // namespace talvek
