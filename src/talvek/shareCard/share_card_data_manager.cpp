/*
 * Fills a card from an id and a type. `initShareCardData` sets what the caller gave, then
 * `showDesign` looks the id up with the manager for that type and adds name, description, colour
 * and pictures. A fragment is looked up first by its own id, then shown as the whole thing it
 * belongs to, marked and renamed. The order matters, since these later steps may overwrite the
 * type set at the start.
 */
#include "talvek/shareCard/share_card_data_manager.h"

#include "stage/world.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip_data.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/item/item_data.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/text/join_words.h"

namespace talvek {

namespace {

// What heroes, equipment and items have in common.
void show(ShareCardData& card, const auto& design, int32_t quality) {
    // The quality is passed in because heroes and equipment keep theirs in `qualityInit`, items in
    // `quality`.
    card.color = HeroManager::instance().readColor(quality);
    card.name = design.name;
    card.description = design.description;
    card.commonResID = design.readIcon(Constant::ICON_COMMON);
    card.smallResID = design.readIcon(Constant::ICON_SMALL);
}

void showItem(ShareCardData& card, const ItemData& item, int32_t type) {
    show(card, item, item.quality);
    card.type = type;
}

void makeFragment(ShareCardData& card, const std::string& lastName) {
    card.isFragment = true;
    // Adds to the name already on the card, so it must run after `show`, which would overwrite it.
    card.name = joinWords({card.name, lastName});
}

bool showHero(ShareCardData& card, const std::string& id) {
    const auto hero = HeroManager::instance().readHeroData(id);
    if (!hero) return false;
    show(card, *hero, hero->qualityInit);
    card.profession = hero->profession;
    // Needed for fragments, which arrive with their own type: their card ends up as a hero with
    // `isFragment` set.
    card.type = Constant::CARD_TYPE_HERO;
    return true;
}

bool showScroll(ShareCardData& card, const std::string& id) {
    // Nothing on the card is touched unless the scroll exists.
    const auto scroll = ItemManager::instance().readEquipScrollMaterial(id);
    if (scroll) showItem(card, *scroll, Constant::CARD_TYPE_ITEM);
    return scroll != nullptr;
}

bool showDesign(ShareCardData& card, const std::string& id, int32_t type) {
    const auto& items = ItemManager::instance();
    const auto& fragments = FragmentsManager::instance();
    switch (type) {
        case Constant::CARD_TYPE_HERO:
            return showHero(card, id);
        case Constant::CARD_TYPE_HERO_FRAGMENTS: {
            const auto fragment = fragments.readFragmentsData(id);
            // `id` names the fragment and `fragmentId` the hero. The card keeps the fragment's id
            // but takes the hero's name, looks and profession.
            if (!fragment || !showHero(card, fragment->fragmentId)) return false;
            makeFragment(card, fragments.heroFragmentsLastName);
            return true;
        }
        case Constant::CARD_TYPE_EQUIP_SCROLL:
            return showScroll(card, id);
        case Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS: {
            const auto fragment = fragments.readEquipScrollFragmentsData(id);
            if (!fragment || !showScroll(card, fragment->fragmentId)) return false;
            makeFragment(card, fragments.equipScrollFragmentsLastName);
            return true;
        }
        case Constant::CARD_TYPE_EQUIP: {
            const auto equip = EquipManager::instance().readEquipData(id);
            if (!equip) return false;
            show(card, *equip, equip->qualityInit);
            card.profession = equip->type;
            return true;
        }
        case Constant::CARD_TYPE_ITEM_HERO_MATERIALS:
        case Constant::CARD_TYPE_RECOVERY_ITEM:
        case Constant::CARD_TYPE_TREASURE_BOX: {
            // The later lookups replace the first result even with null, so a recovery item or box
            // is never taken from the general map by mistake.
            std::shared_ptr<const ItemData> item = lookUp(items.mapDesignData, id);
            if (type == Constant::CARD_TYPE_RECOVERY_ITEM) item = lookUp(items.mapRecoveryItem, id);
            if (type == Constant::CARD_TYPE_TREASURE_BOX) item = lookUp(items.mapTreasureBox, id);
            if (!item) return false;
            // A treasure box keeps its type; materials and recovery items both become plain items.
            showItem(card, *item, type == Constant::CARD_TYPE_TREASURE_BOX ? type : Constant::CARD_TYPE_ITEM);
            return true;
        }
        default:
            // Types without a case, skills and books among them, count as found: no warning, and
            // the name and pictures stay as the caller left them.
            return true;
    }
}

}  // namespace

ShareCardDataManager& ShareCardDataManager::instance() {
    return stage::World::current().get<ShareCardDataManager>();
}

bool ShareCardDataManager::hasLevels(int32_t type) {
    return type == Constant::CARD_TYPE_HERO || type == Constant::CARD_TYPE_EQUIP ||
           type == Constant::CARD_TYPE_SKILL || type == Constant::CARD_TYPE_ARTOFWAR_BOOK;
}

void ShareCardDataManager::initShareCardData(ShareCardData& cardData, const std::string& id, int32_t type,
                                             int32_t level, int32_t count) const {
    cardData.id = id;
    cardData.amount = count;
    // Cleared because `makeFragment` only ever sets it, and the same card may be filled again.
    cardData.isFragment = false;
    cardData.type = type;
    // Judged by the type asked for, before `showDesign` can change it. Level 5 stays 5 for a hero
    // but becomes -1 for hero fragments, though their card then has the hero type.
    cardData.level = hasLevels(type) ? level : -1;
    // On failure the id, amount, type and level are already set, while name and pictures keep
    // their earlier values.
    if (!showDesign(cardData, id, type))
        Utility::warn(*this, "There is no " + id + " of type " + std::to_string(type));
}

}  // namespace talvek
