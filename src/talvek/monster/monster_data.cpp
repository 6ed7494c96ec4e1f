/*
 * Turns rewards into the cards that the player sees, and answers questions about monster groups
 * and drop strategies. readShareCardData() first copies what the reward knows itself; its type
 * then decides which manager is asked for the design and which helper adds colour, icons and
 * words. The helpers leave the card as it is when there is no design, so an unknown id still gives
 * a card with its type and amount.
 */
#include "talvek/monster/monster_data.h"

#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip_data.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/shareCard/share_card_data_manager.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"

namespace talvek {
namespace {

// A reward may have words of its own; otherwise those of the thing hold.
void describe(ShareCardData& card, const std::string& name, const std::string& description) {
    if (card.name.empty()) card.name = name;
    if (card.description.empty()) card.description = description;
}

void showItem(ShareCardData& card, const ItemData* item) {
    if (!item) return;
    // The hero manager's colours serve for items, fragments, equipment and books too, so that
    // equal quality looks equal everywhere.
    card.color = HeroManager::instance().readColor(item->quality);
    // Icon 1 is the small picture and icon 0 the common one; heroes, equipment and books keep to
    // the same numbers.
    card.smallResID = item->readIcon(1);
    card.commonResID = item->readIcon(0);
    describe(card, item->name, item->description);
}

// lastName is the word that the manager keeps for this kind of fragment; it is joined to the name
// of the design.
void showFragment(ShareCardData& card, const FragmentsData* fragment, const std::string& lastName) {
    if (!fragment) return;
    card.color = HeroManager::instance().readColor(fragment->quality);
    card.isFragment = true;
    card.smallResID = fragment->readFragmentIcon();
    card.commonResID = fragment->readFragmentCommonIcon();
    describe(card, joinWords({fragment->name, lastName}), fragment->description);
}

void showHero(ShareCardData& card, const HeroData* hero) {
    if (!hero) return;
    card.color = HeroManager::instance().readColor(hero->qualityInit);
    card.smallResID = hero->readIcon(1);
    card.commonResID = hero->readIcon(0);
    // Replaces the 0 that readShareCardData() has set for all types.
    card.strengthenLv = hero->strengthenLv;
    card.profession = hero->profession;
    describe(card, hero->name, hero->description);
}

void showEquip(ShareCardData& card, const EquipData* equip) {
    if (!equip) return;
    card.color = HeroManager::instance().readColor(equip->qualityInit);
    card.smallResID = equip->readIcon(1);
    card.commonResID = equip->readIcon(0);
    // For equipment this field carries its type.
    card.profession = equip->type;
    describe(card, equip->name, equip->description);
}

void showBook(ShareCardData& card, const ArtOfWarData* book) {
    if (!book) return;
    card.color = HeroManager::instance().readColor(book->quality);
    card.smallResID = book->readIcon(1);
    card.commonResID = book->readIcon(0);
    // Makes describe() take the name of the design even if the reward brings its own; a
    // description of its own still holds. Without a design the function has already returned, and
    // the reward's name stays.
    card.name.clear();
    describe(card, book->artOfWarName, book->describe);
}

// A currency has no design that could name it.
void showCurrency(ShareCardData& card, std::string_view name) {
    if (card.name.empty()) card.name = StringTable::inst().getStr(name);
}

}  // namespace

ShareCardData RewardData::readShareCardData(int32_t amount) const {
    ShareCardData card;
    // The reward's own words must be in the card before the switch, because the helpers fill only
    // what is empty.
    card.name = name;
    card.description = description;
    // A negative amount means that none was given. With amountMax 5, -1 shows 5, while 3 shows 3
    // and 0 shows 0.
    card.amount = amount >= 0 ? amount : amountMax;
    card.amountMin = amountMin;
    card.dataId = rewardID;
    // Other types keep the level that a new card has.
    if (ShareCardDataManager::hasLevels(type)) card.level = level;
    card.strengthenLv = 0;
    card.type = type;

    const auto& items = ItemManager::instance();
    const auto& fragments = FragmentsManager::instance();
    switch (type) {
        case Constant::CARD_TYPE_HERO:
            // The pointer is good for this call alone: what the manager returns lives until the
            // end of the statement, and the helper must not keep it.
            showHero(card, HeroManager::instance().readHeroData(rewardID).get());
            break;
        case Constant::CARD_TYPE_EQUIP:
            showEquip(card, EquipManager::instance().readEquipData(rewardID).get());
            break;
        // Both types find their designs in the same map; the item types below have one each.
        case Constant::CARD_TYPE_ITEM:
        case Constant::CARD_TYPE_ITEM_HERO_MATERIALS:
            showItem(card, lookUp(items.mapDesignData, rewardID).get());
            break;
        case Constant::CARD_TYPE_EQUIP_SCROLL:
            showItem(card, lookUp(items.mapEquipScroll, rewardID).get());
            break;
        case Constant::CARD_TYPE_TREASURE_BOX:
            showItem(card, lookUp(items.mapTreasureBox, rewardID).get());
            break;
        case Constant::CARD_TYPE_SKILL_LVUP_MATERIAL:
            showItem(card, lookUp(items.mapSkillLvUpMaterial, rewardID).get());
            break;
        case Constant::CARD_TYPE_RECOVERY_ITEM:
            showItem(card, lookUp(items.mapRecoveryItem, rewardID).get());
            break;
        // The two kinds of fragments differ in where the design is looked up and in the word added
        // to the name.
        case Constant::CARD_TYPE_HERO_FRAGMENTS:
            showFragment(card, fragments.readHeroFragmentsData(rewardID).get(),
                         fragments.heroFragmentsLastName);
            break;
        case Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS:
            showFragment(card, fragments.readEquipScrollFragmentsData(rewardID).get(),
                         fragments.equipScrollFragmentsLastName);
            break;
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            showBook(card, ArtOfWarManager::instance().readArtOfWarData(rewardID).get());
            break;
        // For currencies the rewardID plays no part in the name, since the type alone says which
        // it is.
        case Constant::CURRENCY_TYPE_MONEY:
            showCurrency(card, StringTable::CURRENCY_TYPE_MONEY);
            break;
        case Constant::CURRENCY_TYPE_CASH:
            showCurrency(card, StringTable::CURRENCY_TYPE_CASH);
            break;
        case Constant::CURRENCY_TYPE_PVP_POINT:
            showCurrency(card, StringTable::CURRENCY_TYPE_PVP_POINT);
            break;
        case Constant::CURRENCY_TYPE_ENERGY:
            showCurrency(card, StringTable::CURRENCY_TYPE_ENERGY);
            break;
        case Constant::CURRENCY_TYPE_LOYALTY:
            showCurrency(card, StringTable::CURRENCY_TYPE_LOYALTY);
            break;
        default:
            // The card is returned all the same, with the reward's words and amounts but no icons.
            Utility::warn(*this, "No card for a reward of type " + std::to_string(type));
    }
    return card;
}

// Puts the names of the fields together from the number: slot 3 reads "id3", "level3" and "type3".
// Slots are counted from 1, as in contains().
MonsterGroupData::Monster MonsterGroupData::monster(int32_t slot) const {
    const std::string number = std::to_string(slot);
    return {get("id" + number).text(), get("level" + number).integer(), get("type" + number).integer()};
}

bool MonsterGroupData::contains(std::string_view monsterID) const {
    const std::array ids{&id1, &id2, &id3, &id4, &id5, &id6};
    // An empty ID is refused first, as it would match any slot that is left empty.
    return !monsterID.empty() && std::ranges::any_of(ids, [&](const auto* id) { return *id == monsterID; });
}

// Null if nothing in the box fits.
std::shared_ptr<RewardData> MonsterGroupManager::readRewardData(const std::string& strategyId,
                                                                std::string_view rewardId,
                                                                int32_t type) const {
    const auto& box = lookUp(mapReward, strategyId);
    if (!box) Utility::warn(*this, "No drop strategy " + strategyId);
    std::shared_ptr<RewardData> found;
    for (auto& reward : contentsOf<RewardData>(box)) {
        // The type is compared too, since an id alone may stand for things of different kinds. The
        // loop runs on after a match, so the last of several wins.
        if (reward->rewardID == rewardId && reward->type == type) found = reward;
    }
    return found;
}

}  // namespace talvek
