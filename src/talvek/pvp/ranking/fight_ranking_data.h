#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/pvp/ranking_reward_data.h"

namespace talvek {

// The rules of the ranking by fighting power. The server keeps the board and counts the likes.
struct FightRankingManager : SingletonManager<FightRankingManager> {
    int32_t displaySize = 20;
    int32_t manualInterval = 10;  // minutes between two uploads
    int32_t likeTime = 1;         // likes a day
    int32_t likeMoney = 0;        // for the player who likes
    int32_t rewardRefreshTime = 12;
    std::vector<std::shared_ptr<RankingListRewardData>> rankRewards;

    TALVEK_RECORD(FightRankingManager, SingletonManager, "talvek.pvp.ranking.FightRankingManager",
                  displaySize, manualInterval, likeTime, likeMoney, rewardRefreshTime, rankRewards)
};

}  // namespace talvek
