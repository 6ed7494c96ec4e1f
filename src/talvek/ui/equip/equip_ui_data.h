#pragma once

#include <memory>
#include <vector>

#include "talvek/core/record.h"
#include "talvek/ui/card/card_prop_info_data.h"

namespace talvek {

// A piece of equipment as screens show it: a snapshot, made anew whenever a list is filled.
struct EquipUiData : Record {
    std::string id;
    std::string dataId;
    std::string name;
    std::string description;
    std::int32_t addHp = 0;
    std::int32_t addAttack = 0;
    std::int32_t addPhysicalArmor = 0;
    std::int32_t addMagicalArmor = 0;
    std::int32_t quality = 1;
    std::int32_t color = 1;
    std::int32_t strengthenLv = 0;
    std::int32_t upgradeLv = 0;
    bool upgradeMax = false;
    std::string smallResID;
    std::string commonResID;
    std::int32_t priceSell = 0;     // in the list of what to sell
    std::int32_t equipInSlot = -1;  // of the lineup
    std::string equipInSlotHeroName;
    std::int32_t equipType = -1;
    bool isEnabled = true;  // may be ticked
    bool isCanStrength = true;
    std::int32_t changeEquipProperty = 0;  // what changing to it gains or loses
    // While it is being tempered: what it becomes, and how far it is.
    bool upgradeOpen = false;
    std::int32_t upgradeExp = 0;  // the experience it gives when it is fed
    std::string upgradeEquipName;
    std::int32_t upgradeEquipColor = 0;
    std::string upgradeEquipComplete;
    std::int32_t upgradeEquipLv = 0;
    bool isSelected = false;
    std::shared_ptr<CardPropInfoData> detailInfo;
    bool isMe = false;                      // worn in the slot for which another is chosen
    std::vector<std::int32_t> battleArray;  // the formations that use it
    // While it is being broken through.
    bool breakthroughOpen = false;
    bool isBreakthrough = false;  // can be
    bool breakthroughMax = false;
    std::string breakthroughEquipName;
    std::int32_t breakthroughEquipColor = 0;
    std::string breakthroughEquipComplete;
    std::int32_t breakthroughEquipLv = 0;
};

// What one slot of the lineup wears; null where it wears nothing.
struct EquipGroupUiData : Record {
    std::shared_ptr<EquipUiData> helmet;
    std::shared_ptr<EquipUiData> armor;
    std::shared_ptr<EquipUiData> weapon;
};

}  // namespace talvek
