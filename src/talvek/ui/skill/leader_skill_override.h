#pragma once

#include "talvek/ui/share/list_row.h"
#include "talvek/ui/skill/skill_ui_data.h"

namespace talvek {

// One of a hero's slots in the chooser. A closed one is frozen.
class LeaderSkillOverrideItem : public ListRowOf<LeaderSkillUiData> {
  public:
    LeaderSkillOverrideItem() : ListItemOf("LeaderSkillOverrideItem") {}

    void initData(LeaderSkillUiData& skill) override;
};

// Darkens the screen and asks which slot a new leader skill is to take. It stays open when a row is tapped,
// until the server has agreed or the player cancels.
class LeaderSkillOverride : public DisplayBase {
  public:
    LeaderSkillOverride();

    void initData(std::vector<LeaderSkillUiData> slots);  // opens the chooser with these slots
    void closeInBattle(stage::Callback<void()> closed);   // told at once when it isn't open

  private:
    LeaderSkillOverrideItem& row(int slot) const;
    void onRow(int slot);
    void onCancel();
    void onMoved();

    bool isClosing_ = false;
    stage::Callback<void()> closed_;
};

}  // namespace talvek
