#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct ArtOfWarUiData;
struct EquipGroupUiData;

// The helmet, armour, weapon and war book of a slot of a lineup. Its screen listens to "helmet_mouse",
// "armor_mouse", "weapon_mouse" and "artofwar_mouse".
class HeroSlotGear : public DisplayBase {
  public:
    HeroSlotGear() : DisplayBase("HeroSlotGear") {}

    // Places that can be changed take taps, and have a plus sign while they are empty.
    enum class Places { fixed, changeable };
    void setGear(const EquipGroupUiData& equips, const ArtOfWarUiData* book, Places places);
};

// A war book in three lines: its name, what it gives the lineup, and the first thing that it gives its hero.
class ArtOfWarInfoBox : public DisplayBase {
  public:
    ArtOfWarInfoBox() : DisplayBase("ArtOfWarInfoBox") {}

    void setBook(const ArtOfWarUiData& book);
};

}  // namespace talvek
