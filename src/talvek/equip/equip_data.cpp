/*
 * Reads the growth tables of equipment: tempering rows, strengthening costs and bonuses, and
 * experience. The sale price builds on the summed costs, which in turn build on the cost of single
 * levels.
 */
#include "talvek/equip/equip_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {

std::shared_ptr<const UpgradeEntry> EquipData::readUpgradeEntry(int32_t upgradeLv) const {
    if (upgradeLv < 0) return nullptr;
    // Takes the first row whose limit reaches the level, so the rows must be in rising order. With
    // limits 5 and 10, level 5 finds the first, 6 the second, and 11 none.
    const auto found = std::ranges::find_if(
        upgradeEntrys, [&](const auto& entry) { return entry && entry->maxLimit >= upgradeLv; });
    return found == upgradeEntrys.end() ? nullptr : *found;
}

int32_t EquipData::readUpdradeMax() const {
    int32_t highest = 0;
    for (const auto& entry : upgradeEntrys) {
        if (entry) highest = std::max(highest, entry->maxLimit);
    }
    return highest;
}

std::string EquipData::readIcon(int32_t key) const {
    return lookUp(mapIcon, key);
}

int32_t EquipData::salePrice(int32_t strengthenLv) const {
    // The half rounds down: a price of 100 and 75 spent give 137.
    return price + EquipManager::instance().readStrengthenAllMoney(strenPriceStg, strengthenLv) / 2;
}

int32_t EquipData::strengthenLvAfterEvolving(int32_t strengthenLv) {
    constexpr int32_t lost = 5;
    // Never falls below zero: 12 becomes 7, and 3 becomes 0.
    return std::max(strengthenLv - lost, 0);
}

int32_t EquipManager::readStrengthenMoney(const std::string& strategy, int32_t strengthenLv) const {
    return lookUp(lookUp(mapStrenthenMoney, strategy), strengthenLv);
}

int32_t EquipManager::readStrengthenAllMoney(const std::string& strategy, int32_t strengthenLv) const {
    int32_t sum = 0;
    // Counts from level 1, so an unstrengthened piece has cost nothing.
    for (int32_t level = 1; level <= strengthenLv; ++level) sum += readStrengthenMoney(strategy, level);
    return sum;
}

double EquipManager::readStrenProp(int32_t quality, int32_t property) const {
    return readEffect(lookUp(mapQualityToStrenProps, quality), property);
}

int32_t EquipManager::readUpgradeExp(int32_t upgradeLv) const {
    return lookUp(mapUpgradeToExp, upgradeLv);
}

int32_t EquipManager::readQualityExp(int32_t quality) const {
    return lookUp(mapQualityToExp, quality);
}

}  // namespace talvek
