/*
 * Holds the pages of the system screen: the index of buttons, the settings, the reading pages, the
 * account page and the gift code. Pages built on SystemPage share a back button that leads to the
 * index. Taps and switches leave as events named in PanelSystem, and the setters only change what
 * is displayed, so the owner has to pass in the current state.
 */
#include "talvek/ui/system/system_pages.h"

#include <algorithm>

#include "stage/input_field.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/share/share_check_box.h"
#include "talvek/ui/share/share_off_and_on.h"
#include "talvek/ui/system/panel_system.h"

namespace talvek {

namespace {

struct QualityStep {
    int step;
    int quality;
    const char* label;
};
// Read in both directions: setPictureQuality looks up the step for a quality, and onQualityStep
// the quality for a step. A new quality needs a row here and a label of that name in the sheet.
constexpr QualityStep qualitySteps[] = {
    {ShareCheckBox::LOW, Constant::QUALITY_TYPE_LOW, "qualityLowTxt"},
    {ShareCheckBox::MIDDLE, Constant::QUALITY_TYPE_MEDIUM, "qualityMiddleTxt"},
    {ShareCheckBox::HIGH, Constant::QUALITY_TYPE_HIGH, "qualityHighTxt"},
};

}  // namespace

void SystemIndex::setBtnEvent(std::string_view button, std::string event) {
    raiseOnTap("block.buttons." + std::string(button), std::move(event));
}

// Doesn't move the other buttons. Call refreshBtn after the last change to close the gaps.
void SystemIndex::setBtnIsVisible(bool visible, std::string_view button) {
    child("block.buttons").child(button).setVisible(visible);
}

// Lays the visible buttons out in rows of three, in the order of the children. With five of them,
// three fill the first row and two are left over; these are indented by (3 - 2) * 192 / 2 = 96 and
// so stand at x 96 and 288, y 196.
void SystemIndex::refreshBtn() {
    constexpr int columns = 3, columnPitch = 192, rowPitch = 196, gap = 10;
    auto& buttons = child("block.buttons");
    const int total = int(std::ranges::count_if(buttons.children(), &stage::Node::visible));
    // The integer division drops the remainder: 5 / 3 * 3 is 3. With six buttons nothing is left
    // over and no row is indented.
    const int inFullRows = total / columns * columns, leftOver = total - inFullRows;
    int shown = 0;
    for (const auto& button : buttons.children()) {
        if (!button->visible()) continue;
        // What is left over stands in the middle of the last row.
        const int indent = shown < inFullRows ? 0 : (columns - leftOver) * columnPitch / 2;
        button->setPosition(indent + shown % columns * columnPitch, shown / columns * rowPitch);
        ++shown;
    }
    const int rows = (shown + columns - 1) / columns;
    // Centres the block in the frame. Each row's pitch includes the gap below it, so the one after
    // the last row is given back: two rows in a frame 500 high start at (500 - 392 + 10) / 2 = 59.
    buttons.setY((child("block.frame").height() - rows * rowPitch + gap) / 2);
}

// The symbol has to contain a btn_back, also when it is a plain page without a class of its own.
SystemPage::SystemPage(std::string_view symbol) : DisplayBase(symbol) {
    raiseOnTap("btn_back", PanelSystem::EVENT_BACK_INDEX);
}

SystemSettings::SystemSettings() : SystemPage("SystemSettings") {
    child<ShareOffAndOn>("sheet.music").registerClickCallback({this, &SystemSettings::onMusic});
    child<ShareOffAndOn>("sheet.sound").registerClickCallback({this, &SystemSettings::onSound});
    auto& selector = child<ShareCheckBox>("sheet.quality");
    selector.setMaxMode(ShareCheckBox::HIGH);
    selector.registerSelectCallback({this, &SystemSettings::onQualityStep});
    // Leaves one quality label visible from the start, before the owner has set the actual
    // quality.
    setPictureQuality(Constant::QUALITY_TYPE_HIGH);
}

void SystemSettings::setMusicOnOff(bool on) {
    child<ShareOffAndOn>("sheet.music").setOffAndOn(on);
}

void SystemSettings::setSoundOnOff(bool on) {
    child<ShareOffAndOn>("sheet.sound").setOffAndOn(on);
}

// Shows the label that fits and hides the others. A quality missing from the table hides all three
// and leaves the selector where it was.
void SystemSettings::setPictureQuality(int quality) {
    for (const auto& entry : qualitySteps) {
        child("sheet").child(entry.label).setVisible(entry.quality == quality);
        if (entry.quality == quality) child<ShareCheckBox>("sheet.quality").setCurrMode(entry.step);
    }
}

void SystemSettings::onMusic(bool on) {
    raiseSwitch(PanelSystem::EVENT_MUSIC, on);
}

void SystemSettings::onSound(bool on) {
    raiseSwitch(PanelSystem::EVENT_SOUND, on);
}

void SystemSettings::raiseSwitch(const char* name, bool on) {
    SystemSettingsEvent event(name);
    event.status = on;
    invokeCallback(event);
}

void SystemSettings::onQualityStep(int step) {
    SystemSettingsEvent event(PanelSystem::EVENT_QUALITY);
    for (const auto& entry : qualitySteps) {
        if (entry.step == step) event.quality = entry.quality;
    }
    // The label is brought into line with the selector before the event goes out. A step that
    // isn't in the table is passed on as quality 0, the event's default.
    setPictureQuality(event.quality);
    invokeCallback(event);
}

void SystemReadingPage::setFile(const std::string& file) {
    const auto& room = child("room");
    // The child "room" only lends its size, which bounds the page that is shown in txtMc.
    showClipPage(child("txtMc"), file, int(room.width()), int(room.height()));
}

SystemAccountBind::SystemAccountBind() : SystemPage("SystemAccountBind") {
    raiseOnTap("no_bind.btn_bind_account", PanelSystem::EVENT_ACCOUNT_BIND);
    raiseOnTap("yes_bind.btn_reLogin", PanelSystem::EVENT_RELOGIN);
}

// The first text has two uses: the account's name when bound, a tip when not. The second counts
// only without a binding. An empty tip leaves the words that are already there.
void SystemAccountBind::setBindStatus(bool bound, const std::string& text1, const std::string& text2) {
    child("yes_bind").setVisible(bound);
    child("no_bind").setVisible(!bound);
    if (bound) return child<stage::TextField>("yes_bind.account").setText(text1);
    if (!text1.empty()) child<stage::TextField>("no_bind.tips_txt").setText(text1);
    if (!text2.empty()) child<stage::TextField>("no_bind.tips2_txt").setText(text2);
}

SystemExchangeCode::SystemExchangeCode() : SystemPage("SystemExchangeCode") {
    auto& field = child<stage::InputField>("mainMc.codeTxt");
    field.setHint(StringTable::inst().getStr(StringTable::UI_SYSTEM_EXCHANGE_CODE_DEFAULTCODE_TXT));
    // Submitting the field and tapping the button take the same path.
    field.listen(stage::on::submit, this, &SystemExchangeCode::onConfirm);
    child("btn_confirm").listen(stage::on::tap, this, &SystemExchangeCode::onConfirm);
}

// What the field shows is the code, also when that is only its hint: the server refuses it.
void SystemExchangeCode::onConfirm() {
    const auto& field = child<stage::InputField>("mainMc.codeTxt");
    invokeCallback(SystemExchangeCodeEvent(field.text().empty() ? field.hint() : field.text()));
}

}  // namespace talvek
