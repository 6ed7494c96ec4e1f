/*
 * Puts messages into one shared dialog panel and routes the tapped answer back to its callback.
 * Each way of showing one sets the content first, then the buttons, and ends in show(). A tap
 * arrives in onUIClickDefault(), which passes it to UIMain and may bring a covered dialog back.
 * That rests on two pieces of state that go together: demand_, the copy to show again, and the
 * reservation in UIMain, which says that its answer is still due. Short notices use a panel of
 * their own.
 */
#include "talvek/confirm/confirm_module.h"

#include <algorithm>
#include <array>

#include "talvek/text/string_table.h"
#include "talvek/ui/confirm/panel_common_confirm.h"
#include "talvek/ui/confirm/panel_simple_confirm.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_LASTING_MODULE(ConfirmModule)

ConfirmModule::ConfirmModule() {
    addCallback(PanelCommonConfirm::EVENT_PANEL_COMMON_CONFIRM_DEFAULT_CLICK,
                &ConfirmModule::onUIClickDefault);
}

// Dialogs come up before the modules register, too, and must close all the same.
PanelCommonConfirm& ConfirmModule::panel() {
    auto& panel = UIMain::instance().getClientPanel<PanelCommonConfirm>(UiConstant::PANEL_COMMON_CONFRIM);
    panel.addCallback(PanelCommonConfirm::EVENT_PANEL_COMMON_CONFIRM_DEFAULT_CLICK, this);
    return panel;
}

void ConfirmModule::show() {
    UIMain::instance().showCommonAni(panel());
}

void ConfirmModule::onUIClickDefault(const DialogAnswerEvent& event) {
    auto& ui = UIMain::instance();
    const bool closes = ui.answerDialog(panel(), event.answer);
    // One that must be answered was only covered by this one.
    if (closes && ui.areDialogsReserved()) showConfirmPanel(ConfirmUiData(demand_));
}

// Unused in this edition.
void ConfirmModule::hideConfirmPanel() {
    UIMain::instance().hideCommonAni(panel());
}

bool ConfirmModule::awaitsAnswer() const {
    return UIMain::instance().areDialogsReserved();
}

std::vector<CommonConfirmBtn> ConfirmModule::confirmBtn(const ConfirmUiData& uiData) const {
    if (!uiData.btnAry.empty()) return uiData.btnAry;
    std::vector<CommonConfirmBtn> buttons;
    if (uiData.yesCallBack) buttons.push_back({CommonConfirmBtn::BTN_CONFIRM, uiData.yesCallBack});
    if (uiData.noCallBack) buttons.push_back({CommonConfirmBtn::BTN_CANCEL, uiData.noCallBack});
    if (uiData.backCallBack) buttons.push_back({CommonConfirmBtn::BTN_BACK, uiData.backCallBack});
    // The fallback is a single confirm button without a callback, so a plain message can still be
    // closed.
    return buttons.empty() ? closeBtn() : buttons;
}

void ConfirmModule::demandAnswer(const ConfirmUiData& uiData, std::vector<CommonConfirmBtn>& buttons) {
    // Kept with the callbacks as the caller set them. The wrapping below touches only the button
    // list, so a dialog that is shown again is wrapped once, not twice.
    demand_ = uiData;
    UIMain::instance().reserveDialogs(&panel());
    for (auto& button : buttons) {
        button.cb = {this, "answered", [answer = button.cb] {
                         // Lifted before the answer runs: the answer may open another dialog that
                         // must be answered, and lifting afterwards would wipe out that new
                         // reservation.
                         UIMain::instance().reserveDialogs(nullptr);
                         answer();
                     }};
    }
}

void ConfirmModule::showConfirmPanel(ConfirmUiData& uiData) {
    // Only a gain above the maximum is cut: with a maximum of 100, 150 becomes 100, while a cost
    // of -20 stays.
    uiData.energy = std::min(uiData.energy, User::instance().energyMax());
    // The buttons must be gathered first, since demandAnswer() replaces their callbacks in place.
    auto buttons = confirmBtn(uiData);
    if (uiData.mustBeAnswered) demandAnswer(uiData, buttons);
    panel().setConfirmContent(uiData);
    panel().showConfirmBtn(buttons);
    show();
}

void ConfirmModule::showSimpleConfirmPanel(const std::string& titleStr, const std::string& txt01) {
    ConfirmUiData uiData;
    uiData.titleStr = titleStr;
    uiData.txt01 = txt01;
    // This path never reserves or lifts anything. If it covers a dialog that must be answered,
    // closing it brings that one back.
    panel().setConfirmContent(uiData);
    panel().showConfirmBtn(closeBtn());
    show();
}

void ConfirmModule::tell(std::string_view titleKey, std::string_view textKey) {
    const auto& texts = StringTable::inst();
    showSimpleConfirmPanel(texts.getStr(titleKey), texts.getStr(textKey));
}

void ConfirmModule::showConfirmBtnPanel(const ConfirmUiData& uiData) {
    panel().setConfirmBtnContent(uiData);
    // The full-bag dialogs set none of the three answers, so they get the close button at the foot
    // while their choices stand in the middle. mustBeAnswered has no effect on this path.
    const bool hasAnswers = uiData.yesCallBack || uiData.noCallBack || uiData.backCallBack;
    panel().showConfirmBtn(hasAnswers ? confirmBtn(uiData) : closeBtn());
    show();
}

bool ConfirmModule::showFastConfirmPanel(const std::string& txt) {
    auto& ui = UIMain::instance();
    ui.showConfirmLayerPanel(UiConstant::PANEL_SIMPLE_CONFIRM);
    return ui.getClientPanel<PanelSimpleConfirm>(UiConstant::PANEL_SIMPLE_CONFIRM).showAni(txt);
}

// ---------------------------------------------------------------- the way back

namespace {

// One list serves both the top and the bottom bar, so a panel added here counts for both.
constexpr std::array<std::string_view, 3> panelsWithBars{
    UiConstant::PANEL_BATTLE, UiConstant::PANEL_MYSTERY_SHOP, UiConstant::PANEL_LOTTERY};

}  // namespace

// Unused in this edition.
bool ConfirmModule::isPanelNeedShowTop(std::string_view panel) {
    return std::ranges::find(panelsWithBars, panel) != panelsWithBars.end();
}

// Unused in this edition.
bool ConfirmModule::isPanelNeedShowBottom(std::string_view panel) {
    return isPanelNeedShowTop(panel);
}

}  // namespace talvek
