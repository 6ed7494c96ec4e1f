#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/core/random_box.h"

// Everything that a player owns by the count. How many there are stands in the player's bags.
namespace talvek {

struct MaterialCardGroupData;
struct ShareCardData;

struct ItemData : DesignData {
    std::string name;
    std::string description;
    int32_t type = 4;  // a card type of Constant
    int32_t quality = 1;
    std::map<std::string, std::string> mapIcon;  // 0 the large picture, 1 the small icon

    std::string readIcon(int32_t key) const;
    ShareCardData readItemCard(int32_t amount = 0) const;

    TALVEK_RECORD(ItemData, DesignData, "talvek.item.ItemData", name, description, type, quality, mapIcon)
};

struct ItemEquipScrollData : ItemData {
    std::string equipDataId;  // the equipment that it makes

    // Its `dataId` and `profession` are the id and the kind of that equipment.
    ShareCardData readScrollCard(int32_t amount) const;

    TALVEK_RECORD(ItemEquipScrollData, ItemData, "talvek.item.ItemEquipScrollData", equipDataId)
};

struct ItemTreasureBoxData : ItemData {
    int32_t amount = 1;
    std::shared_ptr<RandomBox> randItems;  // of RewardData
    TALVEK_RECORD(ItemTreasureBoxData, ItemData, "talvek.item.ItemTreasureBoxData", amount, randItems)
};

struct ItemSkillLvUpMaterial : ItemData {
    double successfulRate = 0;
    TALVEK_RECORD(ItemSkillLvUpMaterial, ItemData, "talvek.item.ItemSkillLvUpMaterial", successfulRate)
};

struct ItemRecoveryData : ItemData {
    std::map<std::string, int32_t> mapRecovery;  // what it gives, by currency
    TALVEK_RECORD(ItemRecoveryData, ItemData, "talvek.item.ItemRecoveryData", mapRecovery)
};

// Hero materials that are used together, shown as one set.
struct MaterialsGroupData : DesignData {
    std::string groupMaterialsName;
    std::string description;
    std::string from;  // where they are found
    std::vector<std::string> groupId;

    MaterialCardGroupData readUiData() const;

    TALVEK_RECORD(MaterialsGroupData, DesignData, "talvek.item.MaterialsGroupData", groupMaterialsName,
                  description, from, groupId)
};

// Plain items and hero materials stand in `mapDesignData`.
struct ItemManager : DataManager<ItemManager, ItemData> {
    std::map<std::string, std::shared_ptr<ItemEquipScrollData>> mapEquipScroll;
    std::map<std::string, std::shared_ptr<ItemTreasureBoxData>> mapTreasureBox;
    std::map<std::string, std::shared_ptr<ItemSkillLvUpMaterial>> mapSkillLvUpMaterial;
    std::map<std::string, std::shared_ptr<ItemRecoveryData>> mapRecoveryItem;
    std::map<std::string, std::shared_ptr<MaterialsGroupData>> mapMaterialGroup;

    // What a player can use: a treasure box, else a recovery item.
    std::shared_ptr<const ItemData> readUsableItems(const std::string& dataId) const;
    std::shared_ptr<const ItemEquipScrollData> readEquipScrollMaterial(const std::string& dataId) const;
    std::shared_ptr<const ItemSkillLvUpMaterial> readSkillLvUpMaterial(const std::string& dataId) const;
    std::shared_ptr<const ItemData> readMapDesign(const std::string& dataId) const;

    // Null for what can't be used.
    std::shared_ptr<ShareCardData> readUsableCard(const std::string& dataId) const;

    TALVEK_RECORD(ItemManager, DataManager, "talvek.item.ItemManager", mapEquipScroll, mapTreasureBox,
                  mapSkillLvUpMaterial, mapRecoveryItem, mapMaterialGroup)
};

}  // namespace talvek
