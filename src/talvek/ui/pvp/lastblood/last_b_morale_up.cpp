/*
 * Runs the roll for more hit points and the two bars that show it. A tap on the roll button locks
 * rolling and saving, empties the gain bar and raises an event; the listener answers with
 * `setMoraleUpProperty`, whose animation unlocks both buttons when it stops. `setSaveValue` plays
 * the keeping: the gain bar drains while the saved bar grows. `gain_` and `gainHide_` drive the
 * same box, so one must be halted before the other starts.
 */
#include "talvek/ui/pvp/lastblood/last_b_morale_up.h"

#include <algorithm>

#include "stage/button.h"
#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"

namespace talvek {

namespace {

constexpr int gainBarWidth = 388, savedBarWidth = 400;

// The gain bar is full at 20 per cent: 5 gives 0.25, and 30 is held at 1.
double shareOfGainBar(double percent) {
    return std::min(percent / 20, 1.0);
}

// The saved bar is full at 100 per cent, so equal lengths on the two bars do not mean equal buffs.
double shareOfSavedBar(double percent) {
    return std::min(percent / 100, 1.0);
}

}  // namespace

// The animations take their children in the initialiser list, which works because the base
// DisplayBase is built before the members.
LastBMoraleUp::LastBMoraleUp()
    : DisplayBase("LastBMoraleUp"),
      gain_(child<stage::Box>("data_mc.morale_up_line.fill.line"),
            child("data_mc.morale_up_line.light.exp_line_sp")),
      gainHide_(child<stage::Box>("data_mc.morale_up_line.fill.line")),
      saved_(child<stage::Box>("data_mc.morale_up_save_line.fill.line")) {
    raiseOnTap("btn_back", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_MORALE_UP_BACK_CLICK);
    raiseOnTap("btn_next", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_MORALE_UP_NEXT);
    raiseOnTap("data_mc.btn_save", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_MORALE_UP_SAVE);
    raiseOnTap("data_mc.btn_morale_up_fill", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_MORALE_UP_FILL);
    child("data_mc.btn_morale_up").listen(stage::on::tap, this, &LastBMoraleUp::onMoraleUp);
    gain_.registerStopCallback({this, &LastBMoraleUp::onGainShown});
    saved_.stop();
    setSaveBtnIsEnabled(false);
}

void LastBMoraleUp::show() {
    gain_.clear();
    child("data_mc.morale_up_line.add_property_mc").setVisible(false);
}

void LastBMoraleUp::setCurHaveMoney(std::int32_t cash, std::int32_t money) {
    setText("curHave.cash", std::to_string(cash));
    setText("curHave.money", std::to_string(money));
}

// The number is what a roll costs, not what the player has; `setCurHaveMoney` shows that.
void LastBMoraleUp::setMoraleUpHaveMoney(std::int32_t price) {
    setText("data_mc.spend_money", std::to_string(price));
}

void LastBMoraleUp::setMoraleUpFillHaveCash(std::int32_t price) {
    setText("data_mc.spend_cash", std::to_string(price));
}

// Rolling ends when every step is used: 3 of 5 leaves the button enabled, 5 of 5 disables it.
void LastBMoraleUp::setLastSaveAmount(std::int32_t stepsKept, std::int32_t steps) {
    setText("data_mc.save_amount", std::to_string(stepsKept) + "/" + std::to_string(steps));
    child<stage::Button>("data_mc.btn_morale_up").setEnabled(stepsKept < steps);
}

void LastBMoraleUp::setSaveBtnIsEnabled(bool enabled) {
    child<stage::Button>("data_mc.btn_save").setEnabled(enabled);
}

void LastBMoraleUp::setMoraleUpAmount(std::int32_t saveValue, std::int32_t max) {
    setText("data_mc.hp_line_num", std::to_string(saveValue) + "/" + std::to_string(max));
    child<stage::Button>("data_mc.btn_morale_up_fill").setEnabled(saveValue < max);
}

void LastBMoraleUp::setAddHpProperty(std::int32_t saveValue) {
    setText("data_mc.add_hp", "+" + std::to_string(saveValue) + "%");
}

void LastBMoraleUp::setMoraleUpProperty(std::int32_t addValue) {
    setText("data_mc.morale_up_line.add_property_mc", "+" + std::to_string(addValue) + "%");
    gainHide_.stop();
    // This animation takes lengths, not shares: a gain of 7 ends at int(0.35 * 388) = 135.
    gain_.start(0, int(shareOfGainBar(addValue) * gainBarWidth));
}

void LastBMoraleUp::setSaveValue(std::int32_t saveValue, std::int32_t addValue) {
    show();  // a roll that is still being played would bring its label back
    gainHide_.start(shareOfGainBar(addValue), 0, gainBarWidth);
    saved_.start(shareOfSavedBar(saveValue), shareOfSavedBar(saveValue + addValue), savedBarWidth);
}

void LastBMoraleUp::setText(std::string_view name, const std::string& text) {
    child<stage::TextField>(name).setText(text);
}

void LastBMoraleUp::enableRollAndSave(bool enabled) {
    child<stage::Button>("data_mc.btn_morale_up").setEnabled(enabled);
    setSaveBtnIsEnabled(enabled);
}

// The event comes last because a listener may answer within the call: locking or clearing after it
// would undo the roll it had just started.
void LastBMoraleUp::onMoraleUp() {
    enableRollAndSave(false);
    show();
    invokeCallback(DisplayEvent(PanelLastBlood::EVENT_PANEL_LAST_BLOOD_MORALE_UP));
}

// Runs when the gain bar stops, so the label with the result appears only after the bar has grown.
void LastBMoraleUp::onGainShown() {
    child("data_mc.morale_up_line.add_property_mc").setVisible(true);
    enableRollAndSave(true);
}

}  // namespace talvek
