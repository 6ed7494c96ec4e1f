/*
 * Builds the lines that prices and rewards consist of, turns granted lines into the forms that
 * answers carry, and makes new hero, equipment and book cards from the design data. The currency
 * helpers and the list form of Price go through thing(), so a single clamp bounds their amounts.
 * The card makers take the id from their caller and fill in the starting values of the design.
 * Chance enters only with the team properties, through the dice that the caller passes.
 */
#include "sandbox/things.h"

#include <algorithm>
#include <limits>

#include "sandbox/dice.h"
#include "sandbox/leader_skills.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/equip/equip_data.h"
#include "talvek/hero/hero_data.h"

namespace sandbox {

using namespace talvek;

// The amount comes in 64 bits so that callers can multiply first and have the result cut here:
// 3,000,000,000 becomes 2,147,483,647, and -500 becomes -1. Both ends of the range get the same
// value, which makes the amount a fixed one.
RewardData thing(int32_t type, const std::string& designId, std::int64_t amount) {
    RewardData line;
    line.type = type;
    line.rewardID = designId;
    // A negative amount stays negative, so that a price made from a senseless count is refused.
    line.amountMin = line.amountMax =
        static_cast<int32_t>(std::clamp<std::int64_t>(amount, -1, std::numeric_limits<int32_t>::max()));
    return line;
}

RewardData money(std::int64_t amount) {
    return thing(Constant::CURRENCY_TYPE_MONEY, "", amount);
}

RewardData cash(std::int64_t amount) {
    return thing(Constant::CURRENCY_TYPE_CASH, "", amount);
}

RewardData energy(std::int64_t amount) {
    return thing(Constant::CURRENCY_TYPE_ENERGY, "", amount);
}

RewardData loyalty(std::int64_t amount) {
    return thing(Constant::CURRENCY_TYPE_LOYALTY, "", amount);
}

RewardData pvpPoints(std::int64_t amount) {
    return thing(Constant::CURRENCY_TYPE_PVP_POINT, "", amount);
}

// Takes the upper end of each line's range as the price of one. Null entries are skipped, so there
// may be fewer lines than entries.
Price::Price(const std::vector<std::shared_ptr<RewardData>>& all, int32_t times) {
    for (const auto& line : all) {
        if (!line) continue;
        // Widened before the multiplication, since a product such as 1,500,000,000 times 2 doesn't
        // fit in 32 bits.
        lines.push_back(thing(line->type, line->rewardID, std::int64_t{line->amountMax} * times));
        // thing() knows nothing of levels, so the level is carried over separately.
        lines.back().level = line->level;
    }
}

void Granted::describe(SRewardInfo& info, const std::string& strategyId) const {
    info.strategyId = strategyId;
    info.rewardDataId = line.rewardID;
    info.type = line.type;
    info.count = amount;
    info.uidList = cardIds;
    // front() of an empty list is undefined, so a line without cards leaves rewardUUID as it was.
    if (!cardIds.empty()) info.rewardUUID = cardIds.front();
}

std::shared_ptr<SUserRewardInfo> Granted::userRewardInfo() const {
    auto info = std::make_shared<SUserRewardInfo>();
    info->rewardId = line.id;
    info->amount = amount;
    info->uuidlist = Constant::comesAsCards(line.type) ? cardIds : std::vector<std::string>(1);
    info->bookTeamProperties = bookTeamProperties;
    return info;
}

std::vector<std::shared_ptr<SUserRewardInfo>> userRewardInfos(const std::vector<Granted>& lines) {
    std::vector<std::shared_ptr<SUserRewardInfo>> infos;
    for (const Granted& granted : lines) infos.push_back(granted.userRewardInfo());
    return infos;
}

std::shared_ptr<SHeroInfo> newHeroCard(const std::string& id, const std::string& designId, int32_t level) {
    const auto design = HeroManager::instance().readHeroData(designId);
    if (!design) return nullptr;
    auto hero = std::make_shared<SHeroInfo>();
    hero->id = id;
    hero->dataId = designId;
    // A level of 0 or less is treated like 1.
    hero->lvCurr = level > 1 ? level : design->lvInit;
    hero->strengthenLv = design->strengthenLv;
    hero->combatSkillLv = hero->specialSkillLv = 1;
    openLeaderSkillSlots(*hero);
    return hero;
}

std::shared_ptr<SEquipInfo> newEquipCard(const std::string& id, const std::string& designId) {
    const auto design = EquipManager::instance().readEquipData(designId);
    if (!design) return nullptr;
    auto equip = std::make_shared<SEquipInfo>();
    equip->id = id;
    equip->dataId = designId;
    equip->quality = design->qualityInit;
    equip->upgradeLv = design->upgradeInit;
    return equip;
}

std::shared_ptr<SUserArtOfWarBook> newBookCard(const std::string& id, const std::string& designId,
                                               int32_t level) {
    const auto design = ArtOfWarManager::instance().readArtOfWarData(designId);
    if (!design) return nullptr;
    auto book = std::make_shared<SUserArtOfWarBook>();
    book->id = id;
    book->dataId = designId;
    book->level = level;
    // Above its initial level a book starts with the maxExperience of the level below: with
    // initLevel 1, a book of level 3 takes that of level 2. Otherwise, or when that level isn't
    // found, it starts with initExperience.
    const auto below = level > design->initLevel ? design->readLevel(level - 1) : nullptr;
    book->experience = below ? below->maxExperience : design->initExperience;
    return book;
}

// Draws one property for each random box of the design and files its id under the box's id. The
// result is empty for an unknown design or one without addTeamInfo; a box that isn't found, or
// whose draw gives null, is left out.
TeamProperties drawTeamProperties(const std::string& bookDesignId, Dice& dice) {
    const auto& manager = ArtOfWarManager::instance();
    const auto design = manager.readArtOfWarData(bookDesignId);
    TeamProperties properties;
    if (!design || !design->addTeamInfo) return properties;
    for (const std::string& boxId : design->addTeamInfo->redomBoxIDs) {
        const auto box = manager.readRandomBoxData(boxId);
        const auto drawn = box ? dice.draw<AddPropertyBasicValue>(box->randomProperty) : nullptr;
        if (drawn) properties[boxId] = drawn->id;
    }
    return properties;
}

}  // namespace sandbox
