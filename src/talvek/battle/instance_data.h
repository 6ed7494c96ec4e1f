#pragma once

#include "talvek/monster/monster_data.h"

// The campaigns: chapters of instances, which players also call stages. There are three of them, and every
// lookup takes the type of its campaign.
namespace talvek {

struct InstanceData : DesignData {
    std::string name;
    std::string description;
    int32_t maxCount = 1;  // tries a day, before those that are bought
    int32_t energyRequired = 0;
    std::string levelResource;        // the battle's background
    std::string conditionInstanceID;  // the instance that must be cleared first
    std::string bossID;               // a hero design id
    std::string bossWords;
    int32_t rewardExp = 0;
    int32_t rewardMoney = 0;
    std::vector<std::string> monsterGroups;               // a wave each
    std::vector<std::shared_ptr<RewardData>> rewardList;  // what may drop
    int32_t activityTimeCost = 0;                         // cash for another try
    int32_t maxBuyActivityTime = 0;

    std::shared_ptr<const MonsterGroupData> readMonsterGroupData(int32_t wave) const;

    TALVEK_RECORD(InstanceData, DesignData, "talvek.battle.InstanceData", name, description, maxCount,
                  energyRequired, levelResource, conditionInstanceID, bossID, bossWords, rewardExp,
                  rewardMoney, monsterGroups, rewardList, activityTimeCost, maxBuyActivityTime)
};

// A chapter of any campaign. What it can't answer gives null, empty or false.
struct InstanceGroupBaseData : DesignData {
    std::string name;
    std::string animationUrl;
    std::string conditionInstanceID;  // the instance whose clearing opens the chapter
    int32_t conditionUserLv = 0;
    int32_t sortId = 0;
    bool isSpecial = false;

    virtual std::shared_ptr<const InstanceData> readInstanceData(std::string_view) const { return {}; }
    virtual bool contains(std::string_view) const { return false; }
    virtual std::shared_ptr<const InstanceData> readFirstInstanceData() const { return {}; }
    virtual std::vector<std::shared_ptr<const InstanceData>> readAllUnlockedInstData() const { return {}; }
    virtual std::string readLastInstanceId() const { return {}; }
    virtual std::string readNextInstanceId(std::string_view) const { return {}; }
    virtual int32_t getInstanceListLength() const { return 0; }
    virtual bool checkCondition(int32_t userLevel) const;  // whether a player may enter it now
    std::string readFirstInstanceId() const;

    TALVEK_RECORD(InstanceGroupBaseData, DesignData, "", name, animationUrl, conditionInstanceID,
                  conditionUserLv, sortId, isSpecial)
};

// A chapter of the normal or the hero campaign.
struct InstanceGroupData : InstanceGroupBaseData {
    std::map<std::string, Value> mapRanking;
    std::vector<std::shared_ptr<InstanceData>> instanceList;  // in the order of play

    std::shared_ptr<const InstanceData> readInstanceData(std::string_view id) const override;
    bool contains(std::string_view id) const override { return readInstanceData(id) != nullptr; }
    std::shared_ptr<const InstanceData> readFirstInstanceData() const override;
    std::vector<std::shared_ptr<const InstanceData>> readAllUnlockedInstData() const override;
    std::string readLastInstanceId() const override;
    std::string readNextInstanceId(std::string_view currentId) const override;
    int32_t getInstanceListLength() const override { return static_cast<int32_t>(instanceList.size()); }

    TALVEK_RECORD(InstanceGroupData, InstanceGroupBaseData, "talvek.battle.InstanceGroupData", mapRanking,
                  instanceList)
};

struct InstanceOption : Record {
    int32_t resetHour = 0;  // when the day's tries begin anew
    TALVEK_RECORD(InstanceOption, Record, "talvek.battle.InstanceOption", resetHour)
};

// The normal chapters stand in `mapDesignData`; the event chapters belong to ActivityManager, and are found
// through this one as well.
struct InstanceManager : DataManager<InstanceManager, InstanceGroupData> {
    enum InstanceType : int32_t {
        INSTANCE_TYPE_NORMAL = 1,
        INSTANCE_TYPE_HERO = 2,
        INSTANCE_TYPE_ACTIVITY = 3,
        INSTANCE_TYPE_LAST_BLOOD = 4,  // has no chapters
    };

    std::map<std::string, std::shared_ptr<InstanceGroupData>> mapHeroInstGroup;
    std::shared_ptr<InstanceOption> option = std::make_shared<InstanceOption>();

    std::shared_ptr<const InstanceGroupBaseData> readInstanceGroupData(const std::string& chapterId,
                                                                       int32_t type) const;
    // The chapters that are open from the start.
    std::vector<std::shared_ptr<const InstanceGroupBaseData>> readAllUnlockedGroupData(int32_t type) const;
    // Chapters in the order in which one opens the next. The event campaign has no such order.
    std::shared_ptr<const InstanceGroupBaseData> readNextInstanceGroupData(const std::string& chapterId,
                                                                           int32_t type) const;

    TALVEK_RECORD(InstanceManager, DataManager, "talvek.battle.InstanceManager", mapHeroInstGroup, option)

  private:
    const std::vector<std::string>& chapterOrder(int32_t type) const;

    mutable std::map<int32_t, std::vector<std::string>> chapterOrders_;
};

}  // namespace talvek
