/*
 * Keeps counts by design id and changes them by differences or by the totals that the server
 * names. The checks and useMaterial read through getAmount, and useMaterial subtracts through
 * addMaterial, so the limits on a changed count stand in one place. The energy queries at the end
 * look up the design of each item held to learn what it gives.
 */
#include "talvek/user/material_container.h"

#include <algorithm>
#include <limits>

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/item/item_data.h"

namespace talvek {
namespace {

// The energy that one of them gives; 0 for everything else.
std::int32_t readEnergy(const std::string& dataId) {
    // The cast gives null for an item of another kind, which then counts as 0 energy.
    const auto item =
        std::dynamic_pointer_cast<const ItemRecoveryData>(ItemManager::instance().readUsableItems(dataId));
    return item && item->type == Constant::CARD_TYPE_RECOVERY_ITEM
               ? lookUp(item->mapRecovery, Constant::CURRENCY_TYPE_ENERGY)
               : 0;
}

}  // namespace

std::int32_t MaterialContainer::addMaterial(const std::string& dataId, std::int32_t addAmount) {
    // Added in 64 bits, since a full count plus 1 would overflow 32. With 3 held, a change of -5
    // gives -2, which is warned about and stored as 0.
    const std::int64_t sum = std::int64_t{getAmount(dataId)} + addAmount;
    if (sum < 0) Utility::warn(*this, dataId + " would fall to " + std::to_string(sum));
    const std::int64_t most = std::numeric_limits<std::int32_t>::max();
    return materials[dataId] = static_cast<std::int32_t>(std::clamp<std::int64_t>(sum, 0, most));
}

bool MaterialContainer::useMaterial(const std::string& dataId, std::int32_t amount) {
    if (!checkMaterial(dataId, amount)) return false;
    addMaterial(dataId, -amount);
    return true;
}

bool MaterialContainer::checkMaterial(const std::string& materialId, std::int32_t amount) const {
    return amount <= getAmount(materialId);
}

bool MaterialContainer::checkMaterials(const std::map<std::string, std::int32_t>& userMaterials) const {
    return std::ranges::all_of(userMaterials,
                               [&](const auto& need) { return checkMaterial(need.first, need.second); });
}

void MaterialContainer::updateMaterials(const std::map<std::string, std::int32_t>& counts) {
    for (const auto& [dataId, count] : counts) {
        // These are totals, not differences. Ids that aren't named keep their counts.
        if (count > 0) {
            materials[dataId] = count;
        } else {
            materials.erase(dataId);
        }
    }
}

std::int32_t MaterialContainer::getAmount(const std::string& dataId) const {
    return lookUp(materials, dataId);
}

std::int32_t MaterialContainer::getMaterialAmount() const {
    // addMaterial leaves an entry at 0 when something is used up, so the size of the map would
    // count too much.
    return static_cast<std::int32_t>(
        std::ranges::count_if(materials, [](const auto& material) { return material.second > 0; }));
}

std::string MaterialContainer::readUserEnergyItems() const {
    std::string smallest;
    std::int32_t least = std::numeric_limits<std::int32_t>::max();
    for (const auto& [dataId, count] : materials) {
        const std::int32_t energy = count > 0 ? readEnergy(dataId) : 0;
        // Of two items with equal energy the one with the lower id wins, as the map runs in order
        // of ids.
        if (energy <= 0 || energy >= least) continue;
        least = energy;
        smallest = dataId;
    }
    return smallest;
}

std::int32_t MaterialContainer::readUserEnergyCardValue() const {
    std::int32_t sum = 0;
    for (const auto& [dataId, count] : materials) sum += readEnergy(dataId) * count;
    return sum;
}

}  // namespace talvek
