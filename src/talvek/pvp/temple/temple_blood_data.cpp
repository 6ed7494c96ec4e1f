/*
 * Finds a floor's reward lines by id, and a floor by its index.
 */
#include "talvek/pvp/temple/temple_blood_data.h"

namespace talvek {

std::shared_ptr<RewardData> TempleBloodInstanceData::readRewardData(std::string_view rewardId) const {
    return findInBox<RewardData>(randomRewards, rewardId);
}

std::shared_ptr<RewardData> TempleBloodInstanceData::readBasicRewardData(std::string_view rewardId) const {
    for (const auto& reward : certainDropItemList) {
        if (reward && reward->id == rewardId) return reward;
    }
    return nullptr;
}

std::shared_ptr<const TempleBloodInstanceData> TempleBloodManager::readTempleInstByIndex(
    int32_t index) const {
    for (const auto& [floorId, floor] : mapDesignData) {
        // The map is keyed by floor id, so an index takes a walk through it. If two floors had the
        // same index, the first in the map's order would win.
        if (floor && floor->tInstanceIndex == index) return floor;
    }
    return nullptr;
}

}  // namespace talvek
