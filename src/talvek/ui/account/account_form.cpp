/*
 * Runs the three fields and the confirm button that the account panels share. A change in a field
 * decides whether the button is on, while leaving a field writes the hints. Confirming, by the
 * button or from the repeated password, packs the fields into one event under the name that the
 * derived panel gave.
 */
#include "talvek/ui/account/account_form.h"

#include "stage/button.h"
#include "stage/input_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/account/ui_utility.h"
#include "talvek/ui/pregame/login_event.h"

namespace talvek {
AccountForm::AccountForm(std::string_view symbol, std::string confirmButton, std::string confirmEvent)
    : DisplayBase(symbol), confirmButton_(std::move(confirmButton)), confirmEvent_(std::move(confirmEvent)) {
    for (const auto* field : {email, password, repeated}) {
        auto& input = child<stage::InputField>(field);
        input.setMasked(field != email);
        // Typing only switches the button or clears the hints; mistakes wait for the focus to
        // leave, so a half-typed address isn't faulted.
        input.listen(stage::on::change, this, &AccountForm::onChange);
        input.listen(stage::on::focusOut, this, &AccountForm::showMistakes);
    }
    child<stage::Button>(confirmButton_).setEnabled(false);
    child(confirmButton_).listen(stage::on::tap, this, &AccountForm::onConfirm);
    child(repeated).listen(stage::on::submit, this, &AccountForm::onConfirm);
}

void AccountForm::show() {
    for (const auto* field : {email, password, repeated}) child<stage::InputField>(field).setText("");
}

std::string AccountForm::text(const char* field) const {
    return child<stage::InputField>(field).text();
}

void AccountForm::onChange() {
    // Two equal passwords of five letters still leave the button off, as all three conditions must
    // hold.
    const bool isRight = UiUtility::checkEmail(text(email)) && text(password) == text(repeated) &&
                         !UiUtility::isTooShort(text(password));
    child<stage::Button>(confirmButton_).setEnabled(isRight);
    if (isRight) showMistakes();  // there are none any more
}

void AccountForm::showMistakes() {
    const auto address = text(email), secret = text(password), again = text(repeated);
    std::string tips;
    // A field that is still empty gets no hint, though it keeps the button off.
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

void AccountForm::onConfirm() {
    AccountRegisterEvent event(confirmEvent_);
    event.email = text(email);
    event.password = text(password);
    event.comfirmPassword = text(repeated);
    auto& confirm = child<stage::Button>(confirmButton_);
    // Submitting from the repeated password doesn't pass through the button, so its state has to
    // be checked here.
    if (!confirm.enabled() || !UiUtility::checkEmail(event.email)) return;
    // Switched off before the event goes out, so that a second submit doesn't raise it again.
    confirm.setEnabled(false);  // until something changes
    invokeCallback(event);
}

}  // namespace talvek
