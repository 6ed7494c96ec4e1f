/*
 * Describes what an office gives and asks for, and what a patrol can bring. An office refers to
 * patrol libraries through two boxes, one for free and one for paid patrols; a library holds the
 * events and rewards. Two further lists set the wait before a patrol and, for paid ones, the
 * price. Both are read at the number of patrols already made, so their order carries meaning.
 * Offices follow each other by level: the next one is a level higher.
 */
#pragma once

#include "talvek/game/property_values.h"
#include "talvek/monster/monster_data.h"

// Official ranks: titles with a daily salary, patrols, and bonuses for the lineup.
namespace talvek {

struct RankData : DesignData {
    std::string name;
    int32_t level = 0;
    std::string levelName;
    int32_t conditionPvpPoint = 0;  // to be promoted into it; not spent
    int32_t conditionUserLevel = 0;
    int32_t conditionMoney = 0;
    // The order matters: the server's salary records are paired with these lines by index, the
    // first with the first.
    std::vector<std::shared_ptr<RewardData>> salary;
    int32_t addHeroHp = 0;
    int32_t addHeroPhysicalAttack = 0;
    int32_t addHeroMagicalAttack = 0;
    int32_t addHeroPhysicalArmor = 0;
    int32_t addHeroMagicalArmor = 0;
    double addHeroCriticalChance = 0;
    double addHeroDodgeRate = 0;
    double addHeroHitRate = 0;
    double addHeroAntiCriticalRate = 0;
    double addHeroCriticalDamage = 0;
    double addHeroAntiCriticalDamage = 0;
    int32_t addUserCommanding = 0;
    int32_t addUserEnergyMax = 0;
    int32_t patrolAmount = 0;  // free patrols a day
    std::string patrolDescription;
    std::string patrolBasicRewardImgId;
    std::string patrolRandomRewardImgId;
    // A null or empty box means that the office offers no patrol of this kind, whatever
    // `patrolAmount` says.
    std::shared_ptr<RandomBox> patrolLibIds;
    std::shared_ptr<RandomBox> cashPatrolLibIds;

    PropertyValues readHeroBonuses() const;

    TALVEK_RECORD(RankData, DesignData, "talvek.rank.RankData", nullable(name), level, nullable(levelName),
                  conditionPvpPoint, conditionUserLevel, conditionMoney, salary, addHeroHp,
                  addHeroPhysicalAttack, addHeroMagicalAttack, addHeroPhysicalArmor, addHeroMagicalArmor,
                  addHeroCriticalChance, addHeroDodgeRate, addHeroHitRate, addHeroAntiCriticalRate,
                  addHeroCriticalDamage, addHeroAntiCriticalDamage, addUserCommanding, addUserEnergyMax,
                  patrolAmount, nullable(patrolDescription), nullable(patrolBasicRewardImgId),
                  nullable(patrolRandomRewardImgId), patrolLibIds, cashPatrolLibIds)
};

struct PatrolEventData : DesignData {
    std::string image;
    std::string description;
    TALVEK_RECORD(PatrolEventData, DesignData, "talvek.rank.PatrolEventData", nullable(image),
                  nullable(description))
};

struct PatrolData : DesignData {
    std::shared_ptr<RandomBox> events;                      // of PatrolEventData
    // Paired by index with the records in the server's answer, so another order would give a
    // record to the wrong line.
    std::vector<std::shared_ptr<RewardData>> basicRewards;  // of every patrol
    std::shared_ptr<RandomBox> randomRewards;               // one of these as well

    // Callers allow for null here: a patrol with an unknown event is still shown, without picture
    // or text.
    std::shared_ptr<PatrolEventData> readPatrolEventData(std::string_view id) const;
    std::shared_ptr<RewardData> readRandomRewardData(std::string_view id) const;

    TALVEK_RECORD(PatrolData, DesignData, "talvek.rank.PatrolData", events, basicRewards, randomRewards)
};

struct CashPatrolData : Record {
    int32_t times = 0;
    int32_t costCash = 0;
    int32_t intervalTime = 0;  // minutes since the one before
    TALVEK_RECORD(CashPatrolData, Record, "talvek.rank.CashPatrolData", times, costCash, intervalTime)
};

struct RankOptionsData : Record {
    int32_t resetTimeHour = 0;
    // Read at the number of free patrols already made. With {0, 30, 60} and one made, the next is
    // due 30 minutes after it.
    std::vector<int32_t> patrolTimes;  // minutes to wait before the day's first free patrol, the second …
    int32_t maxPatrolTime = 10;        // paid patrols a day
    TALVEK_RECORD(RankOptionsData, Record, "talvek.rank.RankOptionsData", resetTimeHour, patrolTimes,
                  maxPatrolTime)
};

struct RankManager : DataManager<RankManager, RankData> {
    std::map<std::string, std::shared_ptr<PatrolData>> patrolLibs;
    // Read at the number of paid patrols already made. Past the last entry there is no offer, even
    // if `getMaxRankTime` would allow another.
    std::vector<std::shared_ptr<CashPatrolData>> cashPatrols;  // the day's first, the second …
    std::shared_ptr<RankOptionsData> options = std::make_shared<RankOptionsData>();

    // Takes a level, as kept in `User::rank`, while `mapDesignData` is searched by id.
    std::shared_ptr<const RankData> readRankData(int32_t level) const;
    std::string readRankName(int32_t level) const;
    std::shared_ptr<const PatrolData> readPatrolData(const std::string& id) const;
    int32_t getMaxRankTime(int32_t vipLevel) const;  // paid patrols a day

    TALVEK_RECORD(RankManager, DataManager, "talvek.rank.RankManager", patrolLibs, cashPatrols, options)
};

}  // namespace talvek
