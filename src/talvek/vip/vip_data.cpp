/*
 * Finds the VIP ranks and the extra allowances of a level in the design data. Ranks are searched
 * by their own id or level, not by the key they are stored under; a rank that isn't found is null.
 */
#include "talvek/vip/vip_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {

std::shared_ptr<const VipRankData> VipManager::readVipData(std::string_view id) const {
    for (const auto& [key, rank] : mapDesignData) {
        if (rank && rank->id == id) return rank;
    }
    return nullptr;
}

std::map<int32_t, std::shared_ptr<const VipRankData>> VipManager::readAllVipData() const {
    std::map<int32_t, std::shared_ptr<const VipRankData>> ranks;
    for (const auto& [key, rank] : mapDesignData) {
        // If two ranks share a level, the one visited last stays.
        if (rank) ranks[rank->level] = rank;
    }
    return ranks;
}

int32_t VipManager::getMaxLevel() const {
    const auto ranks = readAllVipData();
    // The map is sorted by level, so its last key is the highest; the result is never below 0.
    return ranks.empty() ? 0 : std::max(0, ranks.rbegin()->first);
}

std::shared_ptr<const VipRankData> VipManager::readCurVipLevelData(int32_t vipLevel) const {
    for (const auto& [key, rank] : mapDesignData) {
        if (rank && rank->level == vipLevel) return rank;
    }
    return nullptr;
}

std::shared_ptr<const VipAddPurchaseTimes> VipManager::readAddTime(int32_t vipLevel) const {
    return lookUp(addTimes, vipLevel);
}

std::shared_ptr<const VipAddPurchaseTimes> VipManager::addVipTime(int32_t vipLevel) const {
    return vipLevel > 0 ? readAddTime(vipLevel) : nullptr;
}

const std::vector<std::string>& VipManager::readInstanceIDS(const std::string& strategyID) const {
    return lookUp(instanceIDs, strategyID);
}

// The index is the number of runs already bought: after two, entry 2 prices the third. A level
// without allowances gives 0.
int32_t VipManager::readTempleInstCost(int32_t boughtTimes, int32_t vipLevel) const {
    const auto times = readAddTime(vipLevel);
    return times ? lookUp(times->buytempleTimeConst, boughtTimes) : 0;
}

}  // namespace talvek
