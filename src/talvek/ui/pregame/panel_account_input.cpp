/*
 * Takes an account and a password, checks their form and raises a login event once both are there
 * and well formed. Mistakes show up in two stages: leaving a field checks only what has been
 * filled in, while a login attempt also asks for what is empty. All messages go through showTips,
 * which also decides whether the two standing hints are visible, so nothing else should write to
 * the tips field.
 */
#include "talvek/ui/pregame/panel_account_input.h"

#include "stage/input_field.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/account/ui_utility.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelAccountInput)

using stage::InputField;

namespace {

// These are paths of the two fields in the layout, not what the player has typed.
constexpr const char *account = "inputText.inputAccount", *password = "inputText.inputPassword";

}  // namespace

PanelAccountInput::PanelAccountInput() : DisplayBase("PanelAccountInput") {
    const auto& texts = StringTable::inst();
    child<InputField>(account).setHint(texts.getStr(StringTable::UI_ACCOUNT_INPUT_TXT01));
    child<InputField>(password).setHint(texts.getStr(StringTable::UI_ACCOUNT_INPUT_TXT02));
    child<InputField>(password).setMasked(true);
    for (const auto* field : {account, password}) {
        // The result is ignored here; the call is only there to show or clear the tips.
        child(field).listen(stage::on::focusOut, {this, "check", [this](stage::Event&) { showMistakes(); }});
    }
    auto& tips = child<ShareBorderText>("txt_tips");
    tips.setTextType(ShareBorderText::FONT_CLASS_CHINESE);
    tips.setSize(20);
    tips.setBold(true);
    tips.setColor(0xFF6A4A);
    child("login").listen(stage::on::tap, this, &PanelAccountInput::onLogin);
    // Submitting from the password field does the same as a tap on the login button.
    child(password).listen(stage::on::submit, this, &PanelAccountInput::onLogin);

    constexpr struct {
        const char *button, *event;
    } buttons[] = {
        {"btnReturn", EVENT_TYPE_BTN_RETURN_CLICK},
        {"forgetAccount", EVENT_TYPE_LOGIN_FORGET_ACCOUNT_CLICK},
        {"quickReg", EVENT_TYPE_LOGIN_QUICK_REG_CLICK},
    };
    for (const auto& [button, event] : buttons) {
        // The name is copied into the lambda because event is gone after its turn of the loop. The
        // pointer itself stays valid, since it points to a string literal.
        child(button).listen(stage::on::tap, {this, event, [this, name = event](stage::Event&) {
                                                  invokeCallback(DisplayEvent(name));
                                              }});
    }
    // Only other editions have them.
    child("forgetAccount").setVisible(false);
    child("quickReg").setVisible(false);
}

void PanelAccountInput::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Kept for showTips, which centres each new text in this width.
    width_ = width;
    child("logo").setX(width / 2);
}

void PanelAccountInput::addedToStage() {
    DisplayBase::addedToStage();
    // The focus goes to the first field that still needs typing. For the password to get it,
    // setAccount has to be called before the panel is added to the stage.
    const bool isKnown = !child<InputField>(account).text().empty();
    stage::World::current().get<stage::Stage>().focus(find(isKnown ? password : account));
}

void PanelAccountInput::showTips(const std::string& tips) {
    auto& text = child<ShareBorderText>("txt_tips");
    text.text(tips);
    // Comes after the text is set, because the width depends on it: a text 200 wide in a panel of
    // 640 starts at 220.
    text.setX((width_ - text.txtWidth()) / 2);
    // The hints give way to the tips and return when these are cleared. The second hint also needs
    // isForgetful_.
    child("newcomer").setVisible(tips.empty());
    child("forgetful").setVisible(tips.empty() && isForgetful_);
}

void PanelAccountInput::setLogoUrl(const std::string& file) {
    const auto logo = LoaderClip::loaderUrl(file);
    // Without a picture the logo that is already there stays.
    if (!logo) return;
    DisplayUtil::replaceContent(child("logo"), logo);
    child("logo").ignoreTaps();
}

void PanelAccountInput::setAccount(const std::string& name) {
    child<InputField>(account).setText(name);
}

void PanelAccountInput::resetPassword() {
    child<InputField>(password).setText("");
}

void PanelAccountInput::showForgetful(bool isForgetful) {
    isForgetful_ = isForgetful;
    // Updates the hint at once, and clears any tips that are showing.
    showTips("");
}

// Names the mistakes in what has been filled in so far. True when there are no mistakes.
bool PanelAccountInput::showMistakes() {
    // An empty field is no mistake here, so the player can move between the fields without being
    // scolded for what is still to come. Both tips can appear together, one after the other.
    const auto email = child<InputField>(account).text(), secret = child<InputField>(password).text();
    std::string tips;
    if (!email.empty() && !UiUtility::checkEmail(email)) {
        tips += UiUtility::tip(StringTable::UI_ACCOUNT_INPUT_EMAIL_ERROR_TXT);
    }
    if (!secret.empty() && UiUtility::isTooShort(secret)) {
        tips += UiUtility::tip(StringTable::UI_ACCOUNT_INPUT_PASSWORD_ERROR_TXT);
    }
    showTips(tips);
    return tips.empty();
}

void PanelAccountInput::onLogin() {
    // A wrong form ends the attempt with its tips still showing. Past this point each field is
    // either empty or well formed, so only emptiness is left to check.
    if (!showMistakes()) return;
    LoginEvent event(EVENT_TYPE_LOGIN_CLICK);
    event.account = child<InputField>(account).text();
    event.passwd = child<InputField>(password).text();
    std::string tips;
    if (event.account.empty()) tips += UiUtility::tip(StringTable::UI_ACCOUNT_INPUT_EMAIL_TXT);
    if (event.passwd.empty()) tips += UiUtility::tip(StringTable::UI_ACCOUNT_INPUT_PASSWORD_TXT);
    showTips(tips);
    // The event is raised only after both fields have passed, so a listener never gets an empty
    // account or password from here.
    if (tips.empty()) invokeCallback(event);
}

}  // namespace talvek
