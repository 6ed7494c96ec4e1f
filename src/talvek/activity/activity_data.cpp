/*
 * Finds the instances of event chapters and works out when those chapters are open. A group
 * resolves the ids it lists through the manager; a random instance is answered with a copy of the
 * instance that is fought, which `dress` then gives another face. Opening times are in
 * milliseconds and kept in activityOpentime. readNextOpenTime writes to that map and readCloseTime
 * reads it, so asking whether a chapter is open can change the closing time that is told
 * afterwards.
 */
#include "talvek/activity/activity_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"

namespace talvek {

// Replaces the id as well, so the result goes by the random instance's id. Fields that aren't set
// here, such as those of the battle, keep what the given instance had.
void RandomInstance::dress(InstanceData& instance) const {
    instance.id = id;
    instance.name = name;
    instance.description = description;
    instance.energyRequired = energyRequired;
    instance.bossID = bossID;
    instance.rewardList = rewardList;
    instance.maxCount = maxCount;
    instance.activityTimeCost = activityTimeCost;
    instance.maxBuyActivityTime = maxBuyActivityTime;
}

std::shared_ptr<const InstanceData> ActivityInstanceGroupData::readInstanceData(std::string_view id) const {
    const auto& manager = ActivityManager::instance();
    // A fixed instance is found whether or not this group lists it; a random one must be in the
    // list.
    if (const auto& fixed = lookUp(manager.instanceMap, std::string(id))) return fixed;
    const auto found = std::ranges::find_if(
        instanceList, [&](const auto& reference) { return reference && reference->instanceId == id; });
    return found != instanceList.end() && (*found)->type == InstanceInfo::RANDOM
               ? manager.readRandomInstance((*found)->instanceId)
               : nullptr;
}

std::vector<std::shared_ptr<const InstanceData>> ActivityInstanceGroupData::readAllUnlockedInstData() const {
    const auto& manager = ActivityManager::instance();
    std::vector<std::shared_ptr<const InstanceData>> instances;
    for (const auto& reference : instanceList) {
        if (!reference) continue;
        if (reference->type == InstanceInfo::NORMAL) {
            const auto& fixed = lookUp(manager.instanceMap, reference->instanceId);
            if (fixed) instances.push_back(fixed);
        } else if (reference->type == InstanceInfo::RANDOM) {
            const auto& random = lookUp(manager.randomInstances, reference->instanceId);
            if (!random) continue;
            // For the list a blank instance with the random one's face is enough. The battle isn't
            // looked up here, as it is in readInstanceData.
            auto shown = std::make_shared<InstanceData>();
            random->dress(*shown);
            instances.push_back(shown);
        }
    }
    return instances;
}

// The schedule is asked only once the base conditions are met.
bool ActivityInstanceGroupData::checkCondition(int32_t userLevel) const {
    return InstanceGroupBaseData::checkCondition(userLevel) && ActivityManager::instance().isActivityOpen(id);
}

std::shared_ptr<const InstanceData> ActivityManager::readRandomInstance(const std::string& id) const {
    const auto& random = lookUp(randomInstances, id);
    if (!random) return nullptr;
    if (!random->randomData || random->randomData->dataList.empty() ||
        !random->randomData->dataList.front()) {
        Utility::warn(*this, "Nothing to fight in " + id);
        return nullptr;
    }
    const auto& fought = lookUp(instanceMap, random->randomData->dataList.front()->data.text());
    if (!fought) return nullptr;
    // A copy, because the instance in the map is shared and has to keep its own name and price.
    auto instance = std::make_shared<InstanceData>(*fought);
    random->dress(*instance);
    return instance;
}

bool ActivityManager::isActivityOpen(const std::string& chapterId) {
    const auto* start = findIn(activityOpentime, chapterId);
    const double now = Utility::getServerTime();
    // As a negated comparison this also refuses a start that is NaN.
    if (!lookUp(mapDesignData, chapterId) || !start || !(*start <= now)) return false;
    const double closeTime = readCloseTime(chapterId);
    if (closeTime >= now) return true;
    // Looks for an opening late enough to be still running. If chapters last 60 minutes and it is
    // minute 1000, the search begins at 940: one that began at 960 counts as open, one at 1100
    // doesn't, though it is noted as the next. `start` points into the map that this call writes
    // to, so it is read before.
    const auto next = readNextOpenTime(chapterId, now - (closeTime - *start));
    return next && *next <= now;
}

std::optional<double> ActivityManager::readOpenTime(const std::string& chapterId) {
    if (const auto* start = findIn(activityOpentime, chapterId)) return *start;
    return readNextOpenTime(chapterId, Utility::getServerTime());
}

std::optional<double> ActivityManager::readNextOpenTime(const std::string& chapterId, double after) {
    const auto& chapter = lookUp(mapDesignData, chapterId);
    if (!chapter || !chapter->conditionTime) return std::nullopt;
    const auto next = chapter->conditionTime->readNextFireTime(after);
    // Without a further opening the old entry stays.
    if (next) activityOpentime[chapterId] = *next;
    return next;
}

double ActivityManager::readCloseTime(const std::string& chapterId) const {
    const auto& chapter = lookUp(mapDesignData, chapterId);
    // A chapter without a schedule has no duration, so it closes the moment it opens.
    const double minutes = chapter && chapter->conditionTime ? chapter->conditionTime->duration : 0;
    return lookUp(activityOpentime, chapterId) + minutes * Constant::MILLISECOND_PER_MINUTE;
}

}  // namespace talvek
