#pragma once

#include <optional>

#include "talvek/activity/time_range.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/pvp/ranking_reward_data.h"
#include "talvek/pvp/threshold_rewards.h"

namespace talvek {

// One world boss: when it can be attacked, what an attack costs, and what attacks and ranks are paid.
struct BossStageData : DesignData {
    int32_t levelLimit = 0;
    std::string bossName;
    std::string bossTitle;
    std::shared_ptr<TimeRange> timeCondition;
    int32_t maxKillTimes = 1;                  // attacks that a player may make
    double cashDmgParam = 1.2;                 // shown as "+120%"
    std::vector<int32_t> moneyList, cashList;  // prices, by the attacks already made
    ThresholdRewards::Table challengeRewards;  // by the attacks of a day
    std::vector<std::shared_ptr<RankingListRewardData>> bestRankRewards, weeklyRankRewards;
    std::string monsterGroupId;

    // The large picture of the group's first monster of the type boss; empty when the group has no boss.
    std::string readBossIconID() const;
    double readBossTotalHp() const;  // of the whole group
    // After that many attacks. The last price holds for all later ones.
    int32_t readChallengeMoney(int32_t times) const;
    int32_t readChallengeCash(int32_t times) const;

    // Two times of the schedule, in milliseconds: the length of an opening, and the first start in a later
    // minute.
    double readOpenDuration() const;
    std::optional<double> readNextOpening(double time) const;

    TALVEK_RECORD(BossStageData, DesignData, "talvek.pvp.boss.BossStageData", levelLimit, bossName, bossTitle,
                  timeCondition, maxKillTimes, cashDmgParam, moneyList, cashList, challengeRewards,
                  bestRankRewards, weeklyRankRewards, monsterGroupId)
};

struct BossManager : DataManager<BossManager, BossStageData> {
    std::shared_ptr<const BossStageData> readBossStageData(std::string_view dataId) const {
        return readDesignData(dataId);
    }

    TALVEK_RECORD(BossManager, DataManager, "talvek.pvp.boss.BossManager")
};

}  // namespace talvek
