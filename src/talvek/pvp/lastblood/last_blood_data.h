#pragma once

#include "talvek/activity/time_range.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/pvp/threshold_rewards.h"

namespace talvek {

// One last-blood event. The client reads its level and its rewards; the rest is the server's business.
struct LastBloodData : DesignData {
    std::string name;
    std::string description;
    int32_t priority = 0;
    int32_t lvCondition = 0;
    int32_t roundCondition = 0;  // fights in a wave
    int32_t totalWaves = 0;      // free waves a day
    std::shared_ptr<TimeRange> timeCondition;
    int32_t expWin = 0;
    int32_t moneyWin = 0;
    int32_t pvpPtWinA = 0;
    int32_t pvpPtWinB = 0;
    int32_t expLose = 0;
    int32_t moneyLose = 0;
    int32_t pvpPtLoseA = 0;
    int32_t pvpPtLoseB = 0;
    int32_t pvpPtComboA = 0;
    int32_t maxComboTimes = 0;
    ThresholdRewards::Table mapReward;  // by the event's points

    TALVEK_RECORD(LastBloodData, DesignData, "talvek.pvp.lastblood.LastBloodData", name, description,
                  priority, lvCondition, roundCondition, totalWaves, timeCondition, expWin, moneyWin,
                  pvpPtWinA, pvpPtWinB, expLose, moneyLose, pvpPtLoseA, pvpPtLoseB, pvpPtComboA,
                  maxComboTimes, mapReward)
};

// One step of the morale: what a roll costs, and between which fractions its buff lies.
struct LastBloodBuffData : Record {
    int32_t propType = 1;
    int32_t moneyCost = 0;
    double minBuff = 0;
    double maxBuff = 0;
    TALVEK_RECORD(LastBloodBuffData, Record, "talvek.pvp.lastblood.LastBloodBuffData", propType, moneyCost,
                  minBuff, maxBuff)
};

// The events of the last blood, its morale steps and its prices.
struct LastBloodManager : DataManager<LastBloodManager, LastBloodData> {
    // Null for an unknown id. Unlike in other managers, white space around the id counts.
    std::shared_ptr<const LastBloodData> readDesignData(const std::string& dataId) const;
    std::shared_ptr<const LastBloodData> readFirstEvent() const;
    std::shared_ptr<const LastBloodBuffData> readBuffData(int32_t times) const;
    int32_t maxMoraleUpTimes() const;  // the number of the last step
    double readMaxBuff() const;
    int32_t readFillCost(double buffTotal) const;  // the cash that fills this buff up
    int32_t getPurchaseCost(int32_t times) const;

    std::vector<Value> comboRewards;
    int32_t buffTime = 0;
    int32_t buffCost = 0;                                               // cash for one per cent
    std::map<std::string, std::shared_ptr<LastBloodBuffData>> mapBuff;  // by step, from 1
    int32_t maxCanBuyTime = 0;
    std::map<std::string, int32_t> timeCost;  // cash for the first wave bought, the second …

    TALVEK_RECORD(LastBloodManager, DataManager, "talvek.pvp.lastblood.LastBloodManager", comboRewards,
                  buffTime, buffCost, mapBuff, maxCanBuyTime, timeCost)
};

}  // namespace talvek
