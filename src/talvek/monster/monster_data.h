#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/core/random_box.h"

namespace talvek {

struct ShareCardData;

// An amount of something: a reward of a fight, a mail or a shop, and just as well what something costs. Many
// features make their own from the server's answers.
struct RewardData : DesignData {
    int32_t type = 1;  // a card or currency type of Constant
    std::string name;  // empty for the thing's own name
    std::string description;
    std::string rewardID;  // the design id of the thing; empty for currencies
    int32_t amountMin = 1;
    int32_t amountMax = 1;  // what fixed rewards give and costs take
    int32_t level = 1;      // of a hero or a book

    ShareCardData readShareCardData(int32_t amount = -1) const;  // below 0 the card shows `amountMax`

    TALVEK_RECORD(RewardData, DesignData, "talvek.monster.RewardData", type, name, description, rewardID,
                  amountMin, amountMax, level)
};

// The monsters of one wave, which are hero cards as well. An empty id is an empty slot.
struct MonsterGroupData : DesignData {
    static constexpr int32_t TYPE_MINION = 1;
    static constexpr int32_t TYPE_BOSS = 2;
    static constexpr int32_t SLOTS = 6;

    struct Monster {
        std::string id;
        int32_t level = 0;
        int32_t type = TYPE_MINION;
    };
    Monster monster(int32_t slot) const;  // slots count from 1
    bool contains(std::string_view monsterID) const;

    std::string leaderID;
    std::string id1, id2, id3, id4, id5, id6;
    int32_t level1 = 0, level2 = 0, level3 = 0, level4 = 0, level5 = 0, level6 = 0;
    int32_t type1 = 1, type2 = 1, type3 = 1, type4 = 1, type5 = 1, type6 = 1;
    std::string rewardID1, rewardID2, rewardID3, rewardID4, rewardID5, rewardID6;
    TALVEK_RECORD(MonsterGroupData, DesignData, "talvek.monster.MonsterGroupData", leaderID, id1, level1,
                  type1, rewardID1, id2, level2, type2, rewardID2, id3, level3, type3, rewardID3, id4, level4,
                  type4, rewardID4, id5, level5, type5, rewardID5, id6, level6, type6, rewardID6)
};

// The waves of all fights, and what may drop in them.
struct MonsterGroupManager : DataManager<MonsterGroupManager, MonsterGroupData> {
    std::map<std::string, std::shared_ptr<RandomBox>> mapReward;  // boxes of RewardData by drop strategy

    std::shared_ptr<const MonsterGroupData> readMonsterGroupData(std::string_view id) const {
        return readDesignData(id);
    }
    // The last reward that fits; null when there is no such one.
    std::shared_ptr<RewardData> readRewardData(const std::string& strategyId, std::string_view rewardId,
                                               int32_t type) const;

    TALVEK_RECORD(MonsterGroupManager, DataManager, "talvek.monster.MonsterGroupManager", mapReward)
};

}  // namespace talvek
