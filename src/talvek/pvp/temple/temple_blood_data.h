#pragma once

#include "talvek/monster/monster_data.h"

namespace talvek {

// One floor of the temple, and what its box holds.
struct TempleBloodInstanceData : DesignData {
    // Null when the floor has no such line: among its random rewards, and among its certain ones.
    std::shared_ptr<RewardData> readRewardData(std::string_view rewardId) const;
    std::shared_ptr<RewardData> readBasicRewardData(std::string_view rewardId) const;

    int32_t tInstanceIndex = -1;                                // from 1
    std::vector<std::shared_ptr<RewardData>> showDropItemList;  // what the player sees beforehand
    std::vector<std::shared_ptr<RewardData>> certainDropItemList;
    int32_t randomDropAmount = 0;
    std::shared_ptr<RandomBox> randomRewards = std::make_shared<RandomBox>();

    TALVEK_RECORD(TempleBloodInstanceData, DesignData, "talvek.pvp.temple.TempleBloodInstanceData",
                  tInstanceIndex, showDropItemList, certainDropItemList, randomDropAmount, randomRewards)
};

// The next four are for a server that makes up the guards. They are in the file, and the client only decodes
// them.
struct TempleBloodCapacityData : DesignData {
    int32_t minNumber = 0;
    int32_t maxNumber = 0;
    TALVEK_RECORD(TempleBloodCapacityData, DesignData, "talvek.pvp.temple.TempleBloodCapacityData", minNumber,
                  maxNumber)
};

struct TempleBloodCapacityDetailData : Record {
    std::map<std::string, Value> instanceCapacity;
    TALVEK_RECORD(TempleBloodCapacityDetailData, Record, "talvek.pvp.temple.TempleBloodCapacityDetailData",
                  instanceCapacity)
};

struct TempleBloodMonsterData : Record {
    std::string monsterId;
    std::vector<Value> groupData;
    int32_t heroMaxFightingNum = 0;
    TALVEK_RECORD(TempleBloodMonsterData, Record, "talvek.pvp.temple.TempleBloodMonsterData", monsterId,
                  groupData, heroMaxFightingNum)
};

struct TempleBloodMonsterGroupData : Record {
    int32_t monsterLevel = 0;
    int32_t strengthenLevel = 0;
    int32_t locationIndex = -1;
    TALVEK_RECORD(TempleBloodMonsterGroupData, Record, "talvek.pvp.temple.TempleBloodMonsterGroupData",
                  monsterLevel, strengthenLevel, locationIndex)
};

// The temple's floors, and what a run through them allows.
struct TempleBloodManager : DataManager<TempleBloodManager, TempleBloodInstanceData> {
    // Null for an unknown id.
    std::shared_ptr<const TempleBloodInstanceData> readTempleBloodInstanceDataById(
        std::string_view id) const {
        return readDesignData(id);
    }
    std::shared_ptr<const TempleBloodInstanceData> readTempleInstByIndex(int32_t index) const;

    int32_t freeBattleTimes = 0;  // free runs a day
    int32_t resurgenceTimes = 0;  // revivals a run
    int32_t openNeedUserLevel = 0;
    double damageFactor = 0;
    std::map<std::string, std::shared_ptr<TempleBloodCapacityData>> templeCapacityData;
    std::map<std::string, std::shared_ptr<TempleBloodCapacityDetailData>> templeCapacityDetailData;
    std::map<std::string, Value> templeMonsterGroupData;

    TALVEK_RECORD(TempleBloodManager, DataManager, "talvek.pvp.temple.TempleBloodManager", freeBattleTimes,
                  resurgenceTimes, openNeedUserLevel, damageFactor, templeCapacityData,
                  templeCapacityDetailData, templeMonsterGroupData)
};

}  // namespace talvek
