/*
 * Shows or hides the parts that belong to the panel type, maps the fight modes 1 to 3 onto the
 * slider's stops 0 to 2, and sends the team's ids along with the events it raises. The panel type
 * is kept by setPanelType and read again by UIStartFight and setShowAutoCombat, so it has to be
 * set before them. The chosen mode isn't stored here: it lives in the slider, and currMode reads
 * it back from there.
 */
#include "talvek/ui/tactical/fight_tactical.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_check_box.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/tactical/panel_tactical.h"
#include "talvek/ui/tactical/tactical_events.h"

namespace talvek {

namespace {

constexpr int fightModes = 3, mostStars = 5;
constexpr stage::Colour chosenModeColour{0x55FD34}, otherModeColour{0xC9A878};

}  // namespace

TALVEK_SYMBOL(FightTactical)

FightTactical::FightTactical() : DisplayBase("FightTactical") {
    auto& title = child<SelectListTitle>("panel_title");
    title.txt02().setText(StringTable::inst().getStr(StringTable::UI_FIGHT_INFO_TXT));
    title.registerBackCallback({this, &FightTactical::onBack});
    child("last_blood_title_mc.btn_last_blood_back")
        .listen(stage::on::tap, this, &FightTactical::onLastBloodBack);
    child("start_btn").listen(stage::on::tap, this, &FightTactical::UIStartFight);
    slider().child("labels").setVisible(false);
    // The slider has already taken the player's choice, so only the label colours are left to
    // follow it.
    slider().registerSelectCallback({this, "mode chosen", [this](int) { showModeLabels(); }});
    // Since campaignHasSlider_ is still false, this also hides the slider and puts the mode at 1.
    setPanelType(PanelTactical::PANEL_MODE_COMMON);
}

ShareCheckBox& FightTactical::slider() const {
    return child<ShareCheckBox>("auto_combat.slider");
}

// Undoes what setRank, setMaxMode and setCurrMode did earlier, so the stage's values have to be
// set after it.
void FightTactical::show() {
    lightStars(0);
    setMaxMode(PanelTactical::FIGHT_MODE_NORMAL);
    setCurrMode(PanelTactical::FIGHT_MODE_NORMAL);
}

void FightTactical::setSize(double width, double height) {
    // The base class takes the size first, because fitCards measures a child that the layout
    // sizes. The members are kept for setPlace.
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
    grid().fitCards();
}

void FightTactical::setPanelType(int type) {
    panelType_ = type;
    const bool isLastBlood = type == PanelTactical::PANEL_MODE_LAST_BLOOD;
    child("panel_title").setVisible(!isLastBlood);
    child("last_blood_title_mc").setVisible(isLastBlood);
    child("last_blood_bg").setVisible(isLastBlood);
    // The campaign's slider returns after a last-blood panel, but with mode 1, since hiding it has
    // reset the mode.
    showSlider(!isLastBlood && campaignHasSlider_);
}

void FightTactical::setInstanceName(std::string_view name) {
    child<SelectListTitle>("panel_title").txt01().setText(name);
}

void FightTactical::UIStartFight() {
    invokeCallback(PanelTacticalEvent(panelType_ == PanelTactical::PANEL_MODE_LAST_BLOOD
                                          ? PanelTactical::EVENT_LAST_BLOOD_START_FIGHT_CLICK
                                          : PanelTactical::EVENT_START_FIGHT_CLICK,
                                      grid().heroIds()));
}

void FightTactical::onBack() {
    invokeCallback(PanelTacticalEvent(PanelTactical::EVENT_BACK_CLICK, grid().heroIds()));
}

void FightTactical::onLastBloodBack() {
    invokeCallback(PanelTacticalEvent(PanelTactical::EVENT_LAST_BLOOD_BACK_CLICK, grid().heroIds()));
}

// ---------------------------------------------------------------- the fight modes

void FightTactical::setShowAutoCombat(bool shown) {
    // Only the common panel's answer is remembered; in a last-blood panel the call changes just
    // what is shown now.
    if (panelType_ == PanelTactical::PANEL_MODE_COMMON) campaignHasSlider_ = shown;
    showSlider(shown);
}

void FightTactical::showSlider(bool shown) {
    child("auto_combat").setVisible(shown);
    child("start_btn").setX(child(shown ? "startBesideSlider" : "startAlone").x());
    // Without the slider the player couldn't leave mode 2 or 3, so hiding it goes back to 1.
    if (!shown) setCurrMode(PanelTactical::FIGHT_MODE_NORMAL);
}

void FightTactical::setRank(int stars) {
    if (stars >= 1 && stars <= mostStars) lightStars(stars);
}

void FightTactical::lightStars(int stars) {
    for (int star = 1; star <= mostStars; ++star)
        child("auto_combat.rankMc.rank" + std::to_string(star)).setVisible(star <= stars);
}

// The slider counts its stops from 0.
void FightTactical::setMaxMode(int mode) {
    if (mode < 1 || mode > fightModes) return;
    // Mode 2 sets the last stop to 1, shows v_line1 and v_line2, and leaves only lock3 visible.
    // Mode 1 has no lock.
    slider().setMaxMode(mode - 1);
    for (int stop = 1; stop <= fightModes; ++stop)
        slider().child("v_line" + std::to_string(stop)).setVisible(stop <= mode);
    // How many stars open the others.
    for (int locked = 2; locked <= fightModes; ++locked)
        child("auto_combat.lock" + std::to_string(locked)).setVisible(locked > mode);
}

void FightTactical::setCurrMode(int mode) {
    slider().setCurrMode(mode - 1);
    // The colours are worked out from currMode, so the slider must hold the new stop before this.
    showModeLabels();
}

int FightTactical::currMode() const {
    return slider().currMode() + 1;
}

void FightTactical::showModeLabels() {
    for (int mode = 1; mode <= fightModes; ++mode) {
        child<stage::TextField>("auto_combat.text_mode" + std::to_string(mode))
            .setColour(mode == currMode() ? chosenModeColour : otherModeColour);
    }
}

}  // namespace talvek
