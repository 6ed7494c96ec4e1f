/*
 * Finds the design data of chapters and their instances by id, type or place in the order. Each
 * type has a map of its own, the activities' being kept by `ActivityManager`. The order of
 * chapters isn't given anywhere but derived in `chapterOrder` from the instance that opens each,
 * then kept, so the maps must be filled before it is first asked for.
 */
#include "talvek/battle/instance_data.h"

#include <deque>

#include "talvek/activity/activity_data.h"
#include "talvek/core/util/look_up.h"

namespace talvek {

std::shared_ptr<const MonsterGroupData> InstanceData::readMonsterGroupData(int32_t wave) const {
    const auto* id = findIn(monsterGroups, wave);
    return id ? MonsterGroupManager::instance().readMonsterGroupData(*id) : nullptr;
}

bool InstanceGroupBaseData::checkCondition(int32_t userLevel) const {
    return userLevel >= conditionUserLv;
}

// Unused in this edition.
std::string InstanceGroupBaseData::readFirstInstanceId() const {
    const auto first = readFirstInstanceData();
    return first ? first->id : std::string();
}

std::shared_ptr<const InstanceData> InstanceGroupData::readInstanceData(std::string_view id) const {
    for (const auto& instance : instanceList) {
        if (instance && instance->id == id) return instance;
    }
    return nullptr;
}

std::shared_ptr<const InstanceData> InstanceGroupData::readFirstInstanceData() const {
    return instanceList.empty() ? nullptr : instanceList.front();
}

// Goes by the design alone: what has no condition is open from the start, whatever the player has
// cleared.
std::vector<std::shared_ptr<const InstanceData>> InstanceGroupData::readAllUnlockedInstData() const {
    std::vector<std::shared_ptr<const InstanceData>> unlocked;
    std::ranges::copy_if(instanceList, std::back_inserter(unlocked), [](const auto& instance) {
        return instance && instance->conditionInstanceID.empty();
    });
    return unlocked;
}

// An empty result opens nothing in `chapterOrder`, which places chapters with an empty condition
// before it compares.
std::string InstanceGroupData::readLastInstanceId() const {
    return instanceList.empty() || !instanceList.back() ? std::string() : instanceList.back()->id;
}

std::string InstanceGroupData::readNextInstanceId(std::string_view currentId) const {
    auto found = std::ranges::find_if(
        instanceList, [&](const auto& instance) { return instance && instance->id == currentId; });
    // `++found` runs only if the id was found, and moves on to its successor. With a, b and c, "a"
    // gives "b", while "c" or an unknown id gives an empty string. A null successor also ends the
    // search; it isn't skipped.
    if (found == instanceList.end() || ++found == instanceList.end() || !*found) return {};
    return (*found)->id;
}

std::shared_ptr<const InstanceGroupBaseData> InstanceManager::readInstanceGroupData(
    const std::string& chapterId, int32_t type) const {
    switch (type) {
        case INSTANCE_TYPE_NORMAL:
            return lookUp(mapDesignData, chapterId);
        case INSTANCE_TYPE_HERO:
            return lookUp(mapHeroInstGroup, chapterId);
        case INSTANCE_TYPE_ACTIVITY:
            return lookUp(ActivityManager::instance().mapDesignData, chapterId);
        default:
            return nullptr;
    }
}

std::vector<std::shared_ptr<const InstanceGroupBaseData>> InstanceManager::readAllUnlockedGroupData(
    int32_t type) const {
    std::vector<std::shared_ptr<const InstanceGroupBaseData>> unlocked;
    const auto add = [&](const auto& chapters) {
        for (const auto& [id, chapter] : chapters) {
            if (chapter && chapter->conditionInstanceID.empty()) unlocked.push_back(chapter);
        }
    };
    if (type == INSTANCE_TYPE_NORMAL) add(mapDesignData);
    if (type == INSTANCE_TYPE_HERO) add(mapHeroInstGroup);
    if (type == INSTANCE_TYPE_ACTIVITY) add(ActivityManager::instance().mapDesignData);
    return unlocked;
}

// Unused in this edition.
std::shared_ptr<const InstanceGroupBaseData> InstanceManager::readNextInstanceGroupData(
    const std::string& chapterId, int32_t type) const {
    // Null behind the last chapter, for an id without a place, and for activities, whose order
    // stays empty.
    const auto& order = chapterOrder(type);
    auto found = std::ranges::find(order, chapterId);
    if (found == order.end() || ++found == order.end()) return nullptr;
    return readInstanceGroupData(*found, type);
}

const std::vector<std::string>& InstanceManager::chapterOrder(int32_t type) const {
    const auto [known, isNew] = chapterOrders_.try_emplace(type);
    auto& order = known->second;
    // Only the first call for a type builds its order; later calls return the stored one, even if
    // it is empty.
    if (!isNew || (type != INSTANCE_TYPE_NORMAL && type != INSTANCE_TYPE_HERO)) return order;

    const auto& chapters = type == INSTANCE_TYPE_NORMAL ? mapDesignData : mapHeroInstGroup;
    std::deque<std::pair<std::string, const InstanceGroupData*>> pending;
    for (const auto& [id, chapter] : chapters) {
        // Null chapters are left out here, so the search below can dereference the chapter of
        // every id it has placed.
        if (chapter) pending.emplace_back(id, chapter.get());
    }
    // A chapter stands right behind the one whose last instance opens it. It waits until that one is placed;
    // when nothing more can be placed, what is left belongs to no order.
    for (std::size_t before = 0; !pending.empty() && before != pending.size();) {
        // Each pass looks once at what was pending when it began, and the loop ends after a pass
        // that places nothing. If C needs B, B needs A, and they come as C, B, A, the first pass
        // places A, the second B, the third C.
        before = pending.size();
        for (std::size_t left = before; left > 0; --left) {
            const auto next = pending.front();
            pending.pop_front();
            const std::string& condition = next.second->conditionInstanceID;
            if (condition.empty()) {
                order.push_back(next.first);
                continue;
            }
            const auto opener = std::ranges::find_if(order, [&](const std::string& placed) {
                return chapters.at(placed)->readLastInstanceId() == condition;
            });
            if (opener == order.end()) {
                pending.push_back(next);
            } else {
                // If two chapters have the same opener, the one placed later comes first: with A,
                // B in place, a C that A opens too gives A, C, B.
                order.insert(opener + 1, next.first);
            }
        }
    }
    // Chapters that wait for each other end up here as well; the warning names just the first of
    // those left.
    if (!pending.empty()) Utility::warn(*this, "Nothing opens chapter " + pending.front().first);
    return order;
}

}  // namespace talvek
