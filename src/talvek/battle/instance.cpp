/*
 * Turns the server's messages into the player's progress and works out how many tries are left or
 * may be bought. Limits aren't stored here but looked up in the design data by id and type at each
 * call.
 */
#include "talvek/battle/instance.h"

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/records.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

void Instance::initByMsgData(const SInstanceInfo& info) {
    chapterDataId = info.groupDataId;
    dataId = info.dataId;
    rank = info.rank;
    countUsed = boundedCount(info.countUsed);
    userBuyActivityTimes = boundedCount(info.userBuyActivityTime);
}

std::shared_ptr<const InstanceData> Instance::getDesignData() const {
    const auto chapter = InstanceManager::instance().readInstanceGroupData(chapterDataId, instType);
    return chapter ? chapter->readInstanceData(dataId) : nullptr;
}

int32_t Instance::getCountRemining() const {
    // With a `maxCount` of 3, 1 try bought and 4 used, this gives 3 + 1 - 4 = 0. Without design
    // data the limit counts as 0.
    const auto design = getDesignData();
    return (design ? design->maxCount : 0) + userBuyActivityTimes - countUsed;
}

int32_t Instance::getInstAddTime(int32_t vipLevel) const {
    const auto& manager = VipManager::instance();
    const auto vip = manager.addVipTime(vipLevel);
    if (!vip) return 0;
    // The first group that lists this instance decides, even if it grants 0; later groups aren't
    // looked at.
    for (const auto& [group, times] : vip->instanceTime) {
        if (std::ranges::count(manager.readInstanceIDS(group), dataId)) return std::max(0, times);
    }
    return 0;
}

void InstanceGroup::initByMsgData(const SInstanceGroupInfo& info) {
    dataId = info.dataId;
    for (const auto& instance : info.instanceList) {
        if (!instance) continue;
        instanceList.push_back(std::make_shared<Instance>(instType));
        instanceList.back()->initByMsgData(*instance);
    }
}

std::shared_ptr<const InstanceGroupBaseData> InstanceGroup::getDesignData() const {
    return InstanceManager::instance().readInstanceGroupData(dataId, instType);
}

void InstanceGroup::reset() {
    for (const auto& instance : instanceList) instance->countUsed = 0;
}

}  // namespace talvek
