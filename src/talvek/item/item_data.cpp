#include "talvek/item/item_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_data.h"
#include "talvek/ui/cardsBag/material_card_group_data.h"
#include "talvek/user/user.h"

namespace talvek {

std::string ItemData::readIcon(int32_t key) const {
    return lookUp(mapIcon, key);
}

MaterialCardGroupData MaterialsGroupData::readUiData() const {
    MaterialCardGroupData data;
    data.materialGroupID = id;
    data.materialGroupName = groupMaterialsName;
    data.description = description;
    data.from = from;
    for (const std::string& itemId : groupId) {
        const auto item = ItemManager::instance().readMapDesign(itemId);
        if (!item) continue;
        ShareCardData& card = data.cardAry.emplace_back();
        card.color = HeroManager::instance().readColor(item->quality);
        card.amount = User::instance().heroMaterials.getAmount(itemId);
        card.smallResID = item->readIcon(1);
        card.commonResID = item->readIcon(0);
        card.type = 4;
        card.name = item->name;
        card.description = item->description;
    }
    const auto fewest = std::ranges::min_element(data.cardAry, {}, &ShareCardData::amount);
    data.haveAmount = fewest == data.cardAry.end() ? 0 : fewest->amount;
    return data;
}

std::shared_ptr<const ItemData> ItemManager::readUsableItems(const std::string& dataId) const {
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

std::shared_ptr<const MaterialsGroupData> ItemManager::readMaterialGroup(const std::string& dataId) const {
    return lookUp(mapMaterialGroup, dataId);
}

std::shared_ptr<ShareCardData> ItemManager::readUsableCard(const std::string& dataId) const {
    const auto item = readUsableItems(dataId);
    if (!item) return nullptr;
    auto card = std::make_shared<ShareCardData>();
    card->id = item->id;
    card->dataId = dataId;
    card->color = HeroManager::instance().readColor(item->quality);
    card->name = item->name;
    card->smallResID = item->readIcon(1);
    card->commonResID = item->readIcon(0);
    card->type = 4;
    card->amount = 1;
    card->description = item->description;
    return card;
}

}  // namespace talvek
