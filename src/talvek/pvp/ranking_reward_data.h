#pragma once

#include "talvek/monster/monster_data.h"

namespace talvek {

struct RankRewardUiData;

// What a ranking pays to each rank of a range. Ranks count from 1, and both limits belong to the range.
struct RankingListRewardData : Record {
    int32_t lowerLimit = 0;
    int32_t upperLimit = 0;
    std::vector<std::shared_ptr<RewardData>> rewardList;

    RankRewardUiData readUIData() const;

    TALVEK_RECORD(RankingListRewardData, Record, "talvek.pvp.RankingListRewardData", lowerLimit, upperLimit,
                  rewardList)
};

std::vector<RankRewardUiData> readRankRewardUiData(
    const std::vector<std::shared_ptr<RankingListRewardData>>& ranges);

}  // namespace talvek
