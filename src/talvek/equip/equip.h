#pragma once

#include <array>
#include <memory>
#include <vector>

#include "talvek/core/data/dynamic_data.h"
#include "talvek/equip/equip_data.h"

namespace talvek {

struct CardPropInfoData;
struct EquipGroupUiData;
struct EquipUiData;
struct SEquipInfo;
struct ShareCardData;

// A piece of equipment that somebody owns. What it gives its wearer follows from its design and its levels:
// whoever changes one of these calls `calculateEffects`.
class Equip : public DynamicData {
  public:
    void initByMsgData(const SEquipInfo& info);

    bool calculateEffects();  // false, and nothing changed, without a design
    std::shared_ptr<const EquipData> getDesignData() const;

    double readEffect(int32_t property) const { return talvek::readEffect(mapEffect, property); }
    // What it gives heroes of that one's line only.
    const PropertyValues& readExclusiveBonuses(std::string_view heroDataId) const;
    int32_t readEquipHp() const;
    int32_t readEquipAttack() const;
    int32_t readEquipArmor() const;

    int32_t getEquipInSlot() const;  // the slot of the player's lineup that wears it, or -1
    EquipUiData readEquipUiData() const;
    CardPropInfoData readEquipCardInfoUiData() const;
    ShareCardData readShareCardData() const;

    int32_t strengthenLv = 0;
    int32_t quality = 1;
    // Tempering, one stage at a time: opened with a scroll, fed with other equipment.
    int32_t upgradeLv = 0;
    bool upgradeOpen = false;
    int32_t upgradeExp = 0;
    std::string upgradeScrollDataId;
    // Breakthrough.
    bool breakOpen = false;
    int32_t breakExp = 0;
    std::string breakScrollDataId;

    PropertyValues mapEffect;
};

// What the hero in one slot of a lineup wears.
class EquipGroup {
  public:
    // Helmet, armour and weapon; a missing one leaves that place as it is.
    void initByMsg(const std::vector<std::shared_ptr<SEquipInfo>>& equips);

    // The pieces in the order in which their effects add up; entries may be null.
    std::array<std::shared_ptr<Equip>, 3> pieces() const { return {helmet, armor, weapon}; }
    std::shared_ptr<Equip>& place(int32_t equipType);  // of a type of EquipData; the weapon for any other
    EquipGroupUiData readUiData() const;

    std::shared_ptr<Equip> helmet;
    std::shared_ptr<Equip> armor;
    std::shared_ptr<Equip> weapon;
};

}  // namespace talvek
