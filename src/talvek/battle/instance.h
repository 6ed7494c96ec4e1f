#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/battle/instance_data.h"

namespace talvek {

struct SInstanceGroupInfo;
struct SInstanceInfo;

// How far the player has come with one instance of a campaign.
class Instance {
  public:
    explicit Instance(int32_t type) : instType(type) {}
    void initByMsgData(const SInstanceInfo& info);

    std::shared_ptr<const InstanceData> getDesignData() const;
    int32_t getCountRemining() const;                // tries left today; may be below 0
    int32_t getInstAddTime(int32_t vipLevel) const;  // tries that such a player may buy on top

    std::string chapterDataId;
    std::string dataId;
    int32_t rank = -1;  // the best grade; from 1 on it is cleared
    int32_t lastFightMode = 1;
    int32_t countUsed = 0;  // tries used today
    int32_t instType;
    int32_t userBuyActivityTimes = 0;
};

// A chapter that the player has reached, with the instances reached in it.
class InstanceGroup {
  public:
    explicit InstanceGroup(int32_t type) : instType(type) {}
    void initByMsgData(const SInstanceGroupInfo& info);

    std::shared_ptr<const InstanceGroupBaseData> getDesignData() const;
    void reset();  // a new day's tries

    std::string dataId;
    int32_t instType;
    std::vector<std::shared_ptr<Instance>> instanceList;
};

}  // namespace talvek
