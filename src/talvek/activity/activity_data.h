#pragma once

#include <optional>

#include "talvek/activity/time_range.h"
#include "talvek/battle/instance_data.h"

// The event campaign, whose chapters open for a while on a schedule.
namespace talvek {

struct InstanceInfo : Record {
    enum Type : int32_t { NORMAL = 1, RANDOM = 2 };
    std::string instanceId;
    int32_t type = 0;
    TALVEK_RECORD(InstanceInfo, Record, "talvek.activity.InstanceInfo", instanceId, type)
};

// An instance with a name, a price and rewards of its own whose battle is that of another one.
struct RandomInstance : DesignData {
    std::string name;
    std::string description;
    int32_t energyRequired = 0;
    int32_t maxCount = 1;
    std::shared_ptr<RandomBox> randomData;  // ids of instances; the first one is fought
    std::string bossID;
    std::vector<std::shared_ptr<RewardData>> rewardList;
    int32_t activityTimeCost = 0;
    int32_t maxBuyActivityTime = 0;

    void dress(InstanceData& instance) const;  // gives it this one's name, price, tries and rewards

    TALVEK_RECORD(RandomInstance, DesignData, "talvek.activity.RandomInstance", name, description,
                  energyRequired, maxCount, randomData, bossID, rewardList, activityTimeCost,
                  maxBuyActivityTime)
};

struct ActivityInstanceGroupData : InstanceGroupBaseData {
    std::string description;
    std::shared_ptr<TimeRange> conditionTime;
    std::vector<std::shared_ptr<InstanceInfo>> instanceList;

    std::shared_ptr<const InstanceData> readInstanceData(std::string_view id) const override;
    std::vector<std::shared_ptr<const InstanceData>> readAllUnlockedInstData() const override;
    bool checkCondition(int32_t userLevel) const override;
    int32_t getInstanceListLength() const override { return static_cast<int32_t>(instanceList.size()); }

    TALVEK_RECORD(ActivityInstanceGroupData, InstanceGroupBaseData,
                  "talvek.activity.ActivityInstanceGroupData", nullable(description), conditionTime,
                  instanceList)
};

struct ActivityManager : DataManager<ActivityManager, ActivityInstanceGroupData> {
    std::map<std::string, std::shared_ptr<InstanceData>> instanceMap;
    std::map<std::string, std::shared_ptr<RandomInstance>> randomInstances;

    // When each chapter's current or next opening begins. The server says so at login; what it leaves out or
    // what is over comes from the schedule.
    std::map<std::string, double> activityOpentime;

    std::shared_ptr<const InstanceData> readRandomInstance(const std::string& id) const;
    bool isActivityOpen(const std::string& chapterId);
    std::optional<double> readOpenTime(const std::string& chapterId);
    double readCloseTime(const std::string& chapterId) const;  // of an open chapter

    TALVEK_RECORD(ActivityManager, DataManager, "talvek.activity.ActivityManager", instanceMap,
                  randomInstances)

  private:
    std::optional<double> readNextOpenTime(const std::string& chapterId, double after);
};

}  // namespace talvek
