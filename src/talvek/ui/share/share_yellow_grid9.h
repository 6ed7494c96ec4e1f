#pragma once

#include <string_view>

#include "stage/clip.h"

namespace talvek {

// The plus sign on an empty place that can be filled. It pulses while it plays.
class PlusIcon : public stage::Clip {
  public:
    explicit PlusIcon(std::string_view symbol = "PlusIcon");
};

// A golden frame for one hero, one piece of equipment, a skill or a material. Its ground tells what belongs
// there. There are several sizes, each a layout: ShareYellowSmallGrid9 for icons, and Common, Common2 and
// Large for cards.
class ShareYellowGrid9 : public stage::Node {
  public:
    static constexpr std::string_view HERO_SLOT = "hero_slot", HERO_COMMON_SLOT = "hero_common_slot",
                                      HERO_COMMON2_SLOT = "hero_common2_slot",
                                      HERO_LARGE_SLOT = "hero_large_slot", ARMOR_SLOT = "armor_slot",
                                      HEAD_SLOT = "head_slot", WEAPON_SLOT = "weapon_slot",
                                      SKILL_SLOT = "skill_slot", PROPS_SLOT = "props_slot";

    explicit ShareYellowGrid9(std::string_view symbol);

    void setType(std::string_view type);
    void setPlusIconIsShow(bool shown);
    // What lies in the small frame; null empties it.
    void setAutoBg(stage::NodePointer icon);
    // The same for a small card, which covers the frame.
    void setCard(const stage::NodePointer& card);
};

}  // namespace talvek
