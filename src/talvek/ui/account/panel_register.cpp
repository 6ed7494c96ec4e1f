#include "talvek/ui/account/panel_register.h"

#include "stage/button.h"
#include "stage/input_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/account/ui_utility.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {
namespace {

constexpr const char *email = "mainMc.txt_email", *password = "mainMc.txt_password",
                     *repeated = "mainMc.txt_comfirm_password";

}  // namespace

TALVEK_SYMBOL(PanelRegister)

PanelRegister::PanelRegister() : DisplayBase("PanelRegister") {
    for (const auto* field : {email, password, repeated}) {
        auto& input = child<stage::InputField>(field);
        input.setMasked(field != email);
        input.listen(stage::on::change, this, &PanelRegister::onChange);
        input.listen(stage::on::focusOut, this, &PanelRegister::showMistakes);
    }
    child<stage::Button>("btn_confrim").setEnabled(false);
    child("btn_confrim").listen(stage::on::tap, this, &PanelRegister::onConfirm);
    child(repeated).listen(stage::on::submit, this, &PanelRegister::onConfirm);
    child("btn_back").listen(stage::on::tap, this, &PanelRegister::onBack);
}

void PanelRegister::show() {
    for (const auto* field : {email, password, repeated}) child<stage::InputField>(field).setText("");
}

std::string PanelRegister::text(const char* field) const {
    return child<stage::InputField>(field).text();
}

void PanelRegister::onChange() {
    const bool isRight = UiUtility::checkEmail(text(email)) && text(password) == text(repeated) &&
                         !UiUtility::isTooShort(text(password));
    child<stage::Button>("btn_confrim").setEnabled(isRight);
    if (isRight) showMistakes();  // there are none any more
}

void PanelRegister::showMistakes() {
    const auto address = text(email), secret = text(password), again = text(repeated);
    std::string tips;
    if (!address.empty() && !UiUtility::checkEmail(address)) {
        tips += UiUtility::tip(StringTable::UI_ACCOUNT_INPUT_EMAIL_ERROR_TXT);
    }
    if (!secret.empty() && UiUtility::isTooShort(secret)) {
        tips += UiUtility::tip(StringTable::UI_ACCOUNT_INPUT_PASSWORD_ERROR_TXT);
    }
    if (!secret.empty() && !again.empty() && secret != again) {
        tips += UiUtility::tip(StringTable::SYSTEM_ERROR_INCONSISTENT_PASSWORD);
    }
    child<stage::TextField>("mainMc.txt_tips").setText(tips);
}

void PanelRegister::onConfirm() {
    AccountRegisterEvent event(EVENT_PANEL_REGISTER_CONFIRM_CLICK);
    event.email = text(email);
    event.password = text(password);
    event.comfirmPassword = text(repeated);
    auto& confirm = child<stage::Button>("btn_confrim");
    if (!confirm.enabled() || !UiUtility::checkEmail(event.email)) return;
    confirm.setEnabled(false);  // until something changes
    invokeCallback(event);
}

void PanelRegister::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_REGISTER_BACK_CLICK));
}

}  // namespace talvek
