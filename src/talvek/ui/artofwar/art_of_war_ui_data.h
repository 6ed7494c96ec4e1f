#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "talvek/core/record.h"

namespace talvek {

// A war book as screens show it.
struct ArtOfWarUiData : Record {
    std::string id;
    std::string dataId;
    std::string name;
    std::string description;
    std::int32_t lvMax = 0;
    std::int32_t lvCurr = 0;
    std::int32_t bookMaxExp = 0;  // of the current level
    std::int32_t bookCurrExp = 0;
    std::int32_t quality = 1;
    std::int32_t color = 1;
    std::string smallResID;
    std::string commonResID;
    std::int32_t priceSell = -1;
    std::int32_t artOfWarInSlot = -1;
    std::string artOfWarInSlotHeroName;
    std::int32_t swallowExp = 0;
    bool isEnabled = true;
    bool isSelected = false;
    // What it gives the hero in its slot.
    std::int32_t hp = 0;
    std::int32_t physicalAttack = 0;
    std::int32_t magicalAttack = 0;
    std::int32_t physicalArmor = 0;
    std::int32_t magicalArmor = 0;
    double immunityPhysical = 0;
    double immunityMagical = 0;
    double dodgeRate = 0;
    double hitRate = 0;
    double criticalRate = 0;
    double antiCriticalRate = 0;
    double criticalDamage = 0;
    // What it can give the whole lineup, from its centre.
    bool teamAddProp = false;
    std::string teamAddPropName;
    std::string teamAddPropDescription;
    std::string teamAddPropCardResId;
    bool teamIsSameAndSlot2 = false;         // it shares the centre book's property
    std::int32_t slotHeroteamIsSameNum = 0;  // with so many others
    std::vector<std::int32_t> battleArray;   // the formations that use it
    bool isCompose = false;                  // can be fused
    bool canDecompose = false;
};

}  // namespace talvek
