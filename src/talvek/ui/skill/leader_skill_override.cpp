/*
 * Asks for a slot by means of one box clip with two runs, one that opens the chooser and one that
 * closes it. Opening fills the rows and clears isClosing_; from then on a tapped row only raises
 * an event, and closing waits for closeInBattle or the cancel button. Both runs end in the same
 * handler, which tells them apart by isClosing_ and then hides the chooser and calls whoever
 * waits.
 */
#include "talvek/ui/skill/leader_skill_override.h"

#include "stage/clip.h"
#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/skill/panel_leader_skill.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(LeaderSkillOverrideItem)
TALVEK_SYMBOL(LeaderSkillOverride)

namespace {

// The opening run gets this frame as its second argument and the closing run as its first, so it
// has to fit the box clip in the layout.
constexpr int chooserOpenFrame = 15;

}  // namespace

void LeaderSkillOverrideItem::initData(LeaderSkillUiData& skill) {
    setDisable(!skill.isOpen);
    child<stage::TextField>("name_txt").setText(skill.name);
    child<stage::TextField>("name_txt").setColour(CardUtil::getQualityColor(skill.color));
    child<stage::TextField>("description_txt").setText(skill.description);
    const auto vacancy =
        StringTable::inst().getStr(skill.isOpen ? StringTable::UI_LEADER_SKILL_SLOT_NULL_TXT
                                                : StringTable::UI_LEADER_SKILL_SLOT_NOT_OPEN_INTRO_TXT);
    child<stage::TextField>("empty_txt").setText(skill.name.empty() ? "（" + vacancy + "）" : "");
}

LeaderSkillOverride::LeaderSkillOverride() : DisplayBase("LeaderSkillOverride") {
    setVisible(false);
    child<stage::Clip>("box").whenEnded({this, "moved", [this](stage::Clip&) { onMoved(); }});
    child("box.content.btn_cancel").listen(stage::on::tap, this, &LeaderSkillOverride::onCancel);
    for (int slot = 0; slot < PanelLeaderSkill::SLOT_AMOUNT; ++slot)
        row(slot).listen(stage::on::tap, {this, "row", [this, slot](stage::Event& tap) {
                                              // A swipe that happens to end on a row is no choice.
                                              if (!isSwipe(tap)) onRow(slot);
                                          }});
}

LeaderSkillOverrideItem& LeaderSkillOverride::row(int slot) const {
    return child<LeaderSkillOverrideItem>("box.content.row" + std::to_string(slot));
}

void LeaderSkillOverride::initData(std::vector<LeaderSkillUiData> slots) {
    // With two slots given, the third is a default one, whose isOpen is false, so its row comes
    // out disabled.
    slots.resize(PanelLeaderSkill::SLOT_AMOUNT);
    for (int slot = 0; slot < PanelLeaderSkill::SLOT_AMOUNT; ++slot)
        row(slot).initData(slots[std::size_t(slot)]);
    // Left set from the last closing, it would block the rows and make onMoved hide the chooser as
    // soon as it had opened.
    isClosing_ = false;
    setVisible(true);
    child<stage::Clip>("box").play(1, chooserOpenFrame);
}

void LeaderSkillOverride::onRow(int slot) {
    if (isClosing_ || row(slot).disable()) return;
    invokeCallback(LeaderSkillChangeEvent(
        PanelLeaderSkill::EVENT_PANEL_LEADER_SKILL_CONFIRM_OVERRIDE_SKILL_CLICK, slot));
}

void LeaderSkillOverride::onCancel() {
    // A cancel during the closing run would replace closed_ with an empty callback, and the
    // waiting caller would never hear.
    if (!isClosing_) closeInBattle({});
}

void LeaderSkillOverride::closeInBattle(stage::Callback<void()> closed) {
    if (!visible()) return closed();
    closed_ = std::move(closed);
    isClosing_ = true;
    child<stage::Clip>("box").play(chooserOpenFrame, -1);
}

void LeaderSkillOverride::onMoved() {
    // The end of the opening run comes here too and needs nothing.
    if (!isClosing_) return;
    setVisible(false);
    closed_();
}

}  // namespace talvek
