#pragma once

#include <vector>

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/skill/skill_ui_data.h"

namespace talvek {

// A small card that shows nothing but the picture.
stage::NodePointer makePictureCard(const ShareCardData& card);

// A combined skill in full: what it does, whether the lineup brings it about, its hero and his partners.
class CombinedSkillItem : public ListItemOf<CombinedSkillUiData> {
  public:
    static constexpr int COMBINED_SLOT_AMOUNT = 5;

    CombinedSkillItem() : ListItemOf("CombinedSkillItem") {}
    void initData(CombinedSkillUiData& skill) override;
};

// All combined skills of a hero, in a list that scrolls.
class HeroCombinedSkill : public DisplayBase {
  public:
    HeroCombinedSkill() : DisplayBase("HeroCombinedSkill") {}

    // Reaches from its own place to the lower edge of a screen of that height.
    void setSkills(std::vector<CombinedSkillUiData> skills, double screenHeight);
};

}  // namespace talvek
