#pragma once

#include <array>

#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

using EquipList = std::vector<std::shared_ptr<EquipUiData>>;
// One for each tab of the bag: all pieces first, then the list of each type at that type's number.
using EquipListSet = std::array<EquipList, 4>;

// A hero of the lineup who could wear a piece. `hero.isEnabled` is off for the one who wears it already.
struct EquipHeroUiData : Record {
    HeroUiData hero;
    std::int32_t inSlot = -1;
    std::int32_t changeEquipProperty = 0;  // what he would gain or lose
    std::int32_t equipType = 0;
};

}  // namespace talvek
