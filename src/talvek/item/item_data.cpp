/*
 * Builds the cards that screens show for items and finds items in the maps of ItemManager.
 * readItemCard makes the basic card, and the cards for scrolls, material groups and usable items
 * start from it. The caller gives the amount, except in a group, where it is read from the User's
 * heroMaterials.
 */
#include "talvek/item/item_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip_data.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/ui/cardsBag/material_card_group_data.h"
#include "talvek/user/user.h"

namespace talvek {
std::string ItemData::readIcon(int32_t key) const {
    return lookUp(mapIcon, key);
}

ShareCardData ItemData::readItemCard(int32_t amount) const {
    ShareCardData card;
    card.id = card.dataId = id;
    card.color = HeroManager::instance().readColor(quality);
    card.name = name;
    card.description = description;
    card.smallResID = readIcon(Constant::ICON_SMALL);
    card.commonResID = readIcon(Constant::ICON_COMMON);
    card.type = Constant::CARD_TYPE_ITEM;
    card.amount = amount;
    return card;
}

ShareCardData ItemEquipScrollData::readScrollCard(int32_t amount) const {
    ShareCardData card = readItemCard(amount);
    const auto equip = EquipManager::instance().readEquipData(equipDataId);
    // The card's id stays that of the scroll while dataId now points to the equipment. An unknown
    // equipment leaves the profession at 0.
    card.dataId = equipDataId;
    card.profession = equip ? equip->type : 0;
    return card;
}

MaterialCardGroupData MaterialsGroupData::readUiData() const {
    MaterialCardGroupData data;
    data.materialGroupID = id;
    data.materialGroupName = groupMaterialsName;
    data.description = description;
    data.from = from;
    for (const std::string& itemId : groupId) {
        const auto item = ItemManager::instance().readMapDesign(itemId);
        if (item)
            data.cardAry.push_back(item->readItemCard(User::instance().heroMaterials.getAmount(itemId)));
    }
    // The scarcest material sets the group's amount: 4, 2 and 7 give 2, and a material the player
    // lacks gives 0. Ids without design data were left out above and don't lower it. An empty
    // group yields the end iterator, which must not be read, hence the check.
    const auto fewest = std::ranges::min_element(data.cardAry, {}, &ShareCardData::amount);
    data.haveAmount = fewest == data.cardAry.end() ? 0 : fewest->amount;
    return data;
}

std::shared_ptr<const ItemData> ItemManager::readUsableItems(const std::string& dataId) const {
    // Treasure boxes are searched first, so a box hides a recovery item with the same id.
    if (const auto& box = lookUp(mapTreasureBox, dataId)) return box;
    return lookUp(mapRecoveryItem, dataId);
}

std::shared_ptr<const ItemEquipScrollData> ItemManager::readEquipScrollMaterial(
    const std::string& dataId) const {
    return lookUp(mapEquipScroll, dataId);
}

std::shared_ptr<const ItemSkillLvUpMaterial> ItemManager::readSkillLvUpMaterial(
    const std::string& dataId) const {
    return lookUp(mapSkillLvUpMaterial, dataId);
}

std::shared_ptr<const ItemData> ItemManager::readMapDesign(const std::string& dataId) const {
    return lookUp(mapDesignData, dataId);
}

std::shared_ptr<ShareCardData> ItemManager::readUsableCard(const std::string& dataId) const {
    const auto item = readUsableItems(dataId);
    if (!item) return nullptr;
    auto card = std::make_shared<ShareCardData>(item->readItemCard(1));
    // Set to the key that was asked for, in place of the item's own id from readItemCard.
    card->dataId = dataId;
    return card;
}

}  // namespace talvek
