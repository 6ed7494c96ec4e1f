/*
 * Answers what a hero's design record and the tables around it say about a card: its pictures and
 * colour, what it is worth and costs, and what its levels and stars bring. The record mostly holds
 * ids, which HeroData's methods follow through the tables of the HeroManager singleton, so an
 * answer depends on what those tables hold at the time of the call. Amounts of money and
 * experience pass through cappedAmount.
 */
#include "talvek/hero/hero_data.h"

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

std::string HeroData::readIcon(int32_t key) const {
    return lookUp(mapIcon, key);
}

ShareCardData HeroData::readShareCardData() const {
    ShareCardData card;
    card.color = HeroManager::instance().readColor(qualityInit);
    card.amount = 1;
    card.level = lvInit;
    card.smallResID = readIcon(1);
    // Only the small icon has a stand-by picture; the large one is passed on as found, even if
    // empty.
    if (card.smallResID.empty()) card.smallResID = Constant::ICON_SMALL_DEFALUT;
    card.commonResID = readIcon(0);
    card.name = name;
    card.description = description;
    card.profession = profession;
    return card;
}

// Goes from the card's id to its table, then from the level to the record. The table pointer is
// tested because a card without such levels has none.
std::shared_ptr<const HeroStrengthenLevelData> HeroData::highStrengthenLevel(int32_t level) const {
    const auto& table = lookUp(HeroManager::instance().heroStrengthenData, heroHighStrengthenId);
    return table ? lookUp(table->strengthenLevelData, level) : nullptr;
}

std::string HeroData::readStrengthenSkillData(int32_t level) const {
    const auto atLevel = highStrengthenLevel(level);
    if (!atLevel || atLevel->addSkillIndex.empty()) return {};
    const auto& skills = lookUp(HeroManager::instance().heroStrengthenSkillData, heroHighStrengthenSkillId);
    return lookUp(skills, atLevel->addSkillIndex);
}

const PropertyValues& HeroData::readStrengthenPropertyData(int32_t level) const {
    // The result is a reference, so the fallback has to outlive the call. The other branch refers
    // into a record of the manager's table and holds only as long as that record does.
    static const PropertyValues none;
    const auto atLevel = highStrengthenLevel(level);
    return atLevel ? atLevel->addPropertyValue : none;
}

int32_t HeroData::salePrice(int32_t level) const {
    // Multiplied in 64 bits: 30000000 at level 100 makes 3000000000, more than an int32_t can hold
    // before the cap.
    return cappedAmount(std::int64_t(paramPriceSell) * level);
}

int32_t HeroData::swallowExp(int32_t level) const {
    return cappedAmount(std::int64_t(paramExpSacrifice) * level);
}

int32_t HeroData::swallowCost(int32_t level, std::size_t cards) const {
    // Quality 3 at level 10 with 2 cards pays 3 * 10 * 2 * 30 = 1800.
    return cappedAmount(std::int64_t(qualityInit) * level * std::int64_t(cards) * ADD_MONEY_PARAMETER);
}

std::vector<int32_t> HeroData::levelSteps(int32_t level) const {
    std::vector<int32_t> steps;
    const auto table = HeroManager::instance().readLevelUpData(levelUpExpId);
    if (!table) return steps;
    // A list of n entries leads up to level n + 1; lvMax may end the climb earlier.
    const int32_t last = std::min(lvMax, int32_t(table->expList.size()) + 1);
    // With lvMax 5, a long list and level 3, entries 2 and 3 are taken, the steps to levels 4 and
    // 5. From the last level on the result is empty.
    for (int32_t at = std::max(level, 1); at < last; ++at) steps.push_back(lookUp(table->expList, at - 1));
    return steps;
}

int32_t HeroManager::readColor(int32_t quality) const {
    return lookUp(mapQualityColor, quality);
}

std::shared_ptr<const HeroLevelUpData> HeroManager::readLevelUpData(const std::string& id) const {
    return lookUp(mapLevelUpExp, id);
}

std::shared_ptr<const HeroStrengthenStrategy> HeroManager::readStrengthenStrategy(
    const std::string& strategyId, int32_t strengthenLv) const {
    return lookUp(lookUp(mapStrengthenStrategy, strategyId), strengthenLv);
}

int32_t HeroManager::readCommanding(int32_t quality, int32_t strengthenLv) const {
    return lookUp(mapCommanding, quality) +
           (strengthenLv > 0 ? lookUp(mapCommandingStengthen, strengthenLv) : 0);
}

std::string HeroManager::dealAttributeString(int32_t attributeType, double value) {
    switch (attributeType) {
        case Constant::PROP_IMMUNITY_PHYSICAL:
        case Constant::PROP_IMMUNITY_MAGICAL:
        case Constant::PROP_DODGE_RATE:
        case Constant::PROP_HIT_RATE:
        case Constant::PROP_CRITICAL_RATE:
        case Constant::PROP_ANTI_CRITICAL_RATE:
        case Constant::PROP_CRITICAL_DAMAGE:
        case Constant::PROP_ANTI_CRITICAL_DAMAGE:
        case Constant::PROP_CS_PROBABILITY:
            return numberText(value * 100, 1) + "%";
        default:
            return numberText(value, 3);
    }
}

std::string HeroManager::getColorCode(int32_t quality) {
    // The position is the quality; the empty first entry keeps quality 1 at '#ffffff'.
    static const std::vector<std::string> codes{"",          "'#ffffff'", "'#42983a'", "'#497eeb'",
                                                "'#c068cf'", "'#e8a94e'", "'#c24c4c'"};
    return lookUp(codes, quality);
}

std::string HeroManager::readHeroDataIdPrefix(std::string_view heroDataId) {
    // Without an underscore find gives npos, and the whole id is the prefix.
    return std::string(heroDataId.substr(0, heroDataId.find('_')));
}

std::string HeroManager::buildHeroDataId(std::string_view dataIdPrefix, int32_t quality) {
    if (dataIdPrefix.empty()) return {};
    return std::string(dataIdPrefix) + (quality < 10 ? "_0" : "_") + std::to_string(quality);
}

}  // namespace talvek
