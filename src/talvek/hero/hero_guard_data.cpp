/*
 * Answers questions about bodyguards from the design tables: which place an index means, who may
 * stand there, what he adds to his master and how much commanding he costs. The manager finds a
 * hero's HeroGuardData, whose groups hold the places by the master's quality, and each place leads
 * by its id to the strategy with the bonuses. Nothing here changes the tables, and missing entries
 * mostly come back as null or 0, which callers have to expect.
 */
#include "talvek/hero/hero_guard_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero.h"

namespace talvek {
namespace {

std::shared_ptr<const HeroGuardAttributeData> findParameter(
    const std::vector<std::shared_ptr<HeroGuardAttributeData>>& list, int32_t parameter) {
    // Empty entries are passed over, and if a parameter occurs twice the first one counts.
    const auto found =
        std::ranges::find_if(list, [&](const auto& entry) { return entry && entry->parameter == parameter; });
    return found == list.end() ? nullptr : *found;
}

int32_t firstParameter(const std::vector<std::shared_ptr<HeroGuardAttributeData>>& list) {
    return list.empty() || !list.front() ? 0 : list.front()->parameter;
}

}  // namespace

bool HeroGuardAttributeStrategyData::existData(int32_t guardQuality) const {
    return readQuality(guardQuality) != nullptr;
}

std::shared_ptr<const HeroGuardAttributeData> HeroGuardAttributeStrategyData::readQuality(
    int32_t quality) const {
    return findParameter(qualities, quality);
}

std::shared_ptr<const HeroGuardAttributeData> HeroGuardAttributeStrategyData::readStrengthen(
    int32_t strengthenLv) const {
    return findParameter(strengthens, strengthenLv);
}

int32_t HeroGuardAttributeStrategyData::readQualityUpMin() const {
    // Takes the first entry for the lowest, so the table has to be in ascending order. It gives 0
    // if there is none.
    return firstParameter(qualities);
}

double HeroGuardAttributeStrategyData::readAttributeAdd(const Hero& guard) const {
    return sum(guard, &HeroGuardAttributeData::add);
}

double HeroGuardAttributeStrategyData::readAttributePercent(const Hero& guard) const {
    return sum(guard, &HeroGuardAttributeData::percent);
}

double HeroGuardAttributeStrategyData::sum(const Hero& guard, double HeroGuardAttributeData::* value) const {
    const auto quality = readQuality(guard.quality());
    const auto strengthen = readStrengthen(guard.strengthenLv);
    // The two bonuses are independent: if the table has no entry for the guard's quality or
    // strengthening, that part adds 0 and the other still counts.
    const double sum = (quality ? (*quality).*value : 0) + (strengthen ? (*strengthen).*value : 0);
    // Rounds to three decimals, which removes the tiny errors of adding doubles: 0.1 + 0.2 becomes
    // 0.3 and not 0.30000000000000004.
    return std::floor(sum * 1000 + 0.5) / 1000;
}

std::shared_ptr<const HeroGuardAttributeStrategyData> HeroGuardDetailData::readAttributeStrategyData() const {
    return lookUp(HeroGuardManager::instance().attributeStrategys, attributeStrategyId);
}

std::shared_ptr<const HeroGuardDetailData> HeroGuardData::readGuardDetailDataIndex(int32_t masterQuality,
                                                                                   int32_t index) const {
    for (const auto& group : qualities) {
        if (!group) continue;
        // The first group above the master's quality ends the search, so the groups have to be
        // sorted by rising quality. A negative index finds nothing.
        if (group->quality > masterQuality || index < 0) return nullptr;
        if (findIn(group->guards, index)) return group->guards[index];
        // The index runs on through the groups. With 2 places in the first and 3 in the second,
        // index 3 becomes 1 here and means the second place of the second group. A master whose
        // quality falls short of that group gets null instead.
        index -= static_cast<int32_t>(group->guards.size());
    }
    return nullptr;
}

std::shared_ptr<const HeroGuardDetailData> HeroGuardData::readGuardDetailData(int32_t masterQuality,
                                                                              int32_t index,
                                                                              const Hero& guard) const {
    const auto place = readGuardDetailDataIndex(masterQuality, index);
    const auto strategy = place ? place->readAttributeStrategyData() : nullptr;
    // The place must be within the master's quality, the guard must be the one it is meant for,
    // and his quality must have an entry in the strategy. The ids are compared by prefix, so the
    // rest of the guard's dataId does not matter.
    return strategy && place->dataId == HeroManager::readHeroDataIdPrefix(guard.dataId) &&
                   strategy->existData(guard.quality())
               ? place
               : nullptr;
}

std::vector<std::shared_ptr<const HeroGuardDetailData>> HeroGuardData::readAllHeroGuardsDetailData() const {
    std::vector<std::shared_ptr<const HeroGuardDetailData>> slots;
    for (const auto& group : qualities) {
        // Puts the places in the same order in which readGuardDetailDataIndex counts them, so an
        // index means the same in both. The master's quality sets no limit here.
        if (group) slots.insert(slots.end(), group->guards.begin(), group->guards.end());
    }
    return slots;
}

std::shared_ptr<const HeroGuardCostData> HeroGuardCostStrategyData::readCostStrategyData(
    int32_t index) const {
    return lookUp(materials, index);
}

int32_t HeroGuardExtraData::readQualityCommanding(int32_t quality) const {
    return lookUp(qualityCommanding, quality);
}

int32_t HeroGuardExtraData::readStengthenCommanding(int32_t strengthenLv) const {
    return lookUp(stengthenCommanding, strengthenLv);
}

int32_t HeroGuardExtraData::readCommanding(const Hero& guard) const {
    // The two costs add up: 4 for the quality and 2 for the strengthening make 6.
    return readQualityCommanding(guard.quality()) + readStengthenCommanding(guard.strengthenLv);
}

const HeroGuardEquipSettingData& HeroGuardManager::equipRules() const {
    // The object is static so that the reference stays valid after the return. Callers can read
    // the rules without a null check, and get default values while there is no data.
    static const HeroGuardEquipSettingData none;
    return guardExtraData && guardExtraData->equipSetting ? *guardExtraData->equipSetting : none;
}

int32_t HeroGuardManager::openUserLevel() const {
    // Without data the level is 0, so a comparison such as level >= openUserLevel() then holds for
    // a player of any level from 0 up.
    return guardExtraData ? guardExtraData->guardOpenUserLevel : 0;
}

int32_t HeroGuardManager::readCommanding(const Hero& guard) const {
    return guardExtraData ? guardExtraData->readCommanding(guard) : 0;
}

std::shared_ptr<const HeroGuardData> HeroGuardManager::readHeroGuardData(std::string_view heroDataId) const {
    // The table is keyed by the prefix of the id, so heroes whose dataId begins alike share one
    // set of places.
    return readDesignData(HeroManager::readHeroDataIdPrefix(heroDataId));
}

std::shared_ptr<const HeroGuardCostStrategyData> HeroGuardManager::readHeroGuardCostStrategyData(
    const std::string& dataId) const {
    return lookUp(costStrategys, dataId);
}

}  // namespace talvek
