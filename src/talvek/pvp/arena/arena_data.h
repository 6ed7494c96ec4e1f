#pragma once

#include <algorithm>

#include "talvek/core/data/data_manager.h"
#include "talvek/core/util/look_up.h"
#include "talvek/pvp/ranking_reward_data.h"

namespace talvek {

// One purchase of attacks: its price, and what it adds to the day's allowances.
struct ArenaCoinPrice : Record {
    int32_t cash = 0;
    int32_t attackTimes = 0;
    int32_t defenseTimes = 0;
    TALVEK_RECORD(ArenaCoinPrice, Record, "talvek.pvp.arena.ArenaCoinPrice", cash, attackTimes, defenseTimes)
};

// The arena's rules and prices. Matching, points and records are the server's business.
struct ArenaManager : SingletonManager<ArenaManager> {
    // The next purchase of a player who has bought that often today; null when he can't buy any more.
    std::shared_ptr<const ArenaCoinPrice> readAttackPrice(int32_t times) const {
        return lookUp(coinPriceList, times);
    }
    // The cash that new opponents cost one who has had them that often today.
    int32_t readRefreshPrice(int32_t times) const {
        const int64_t price = int64_t{refreshEnemyParamA} * times + refreshEnemyParamB;
        return int32_t(std::clamp<int64_t>(price, 0, INT32_MAX));
    }

    int32_t levelLimit = 0;
    int32_t matchingAmount = 3;  // enemies on the map
    int32_t attackCD = 10;       // seconds
    double damageParam = 0;
    int32_t attackEnergy = 0;
    int32_t attackTimes = 0;  // free attacks a day
    std::vector<std::shared_ptr<ArenaCoinPrice>> coinPriceList;
    int32_t refreshEnemyParamA = 0;
    int32_t refreshEnemyParamB = 5;
    int32_t attackRecordAmount = 0;
    int32_t defenseRecordAmount = 0;
    int32_t challengeAmount = 0;  // trial opponents on the map
    int32_t rewardRefreshHour = 12;
    int32_t rewardRefreshMinute = 0;
    std::vector<std::shared_ptr<RankingListRewardData>> rankRewards;
    int32_t maxPurTime = 0;
    std::map<std::string, std::vector<std::shared_ptr<RewardData>>> mapDailyRewards;  // by attacks won today

    TALVEK_RECORD(ArenaManager, SingletonManager, "talvek.pvp.arena.ArenaManager", levelLimit, matchingAmount,
                  attackCD, damageParam, attackEnergy, attackTimes, coinPriceList, refreshEnemyParamA,
                  refreshEnemyParamB, attackRecordAmount, defenseRecordAmount, challengeAmount,
                  rewardRefreshHour, rewardRefreshMinute, rankRewards, maxPurTime, mapDailyRewards)
};

}  // namespace talvek
