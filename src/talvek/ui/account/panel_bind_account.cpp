/*
 * Gives the shared account form its own hints and a way back; checking the fields and raising
 * EVENT_BIND stay with AccountForm.
 */
#include "talvek/ui/account/panel_bind_account.h"

#include "stage/button.h"
#include "stage/input_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelBindAccount)

PanelBindAccount::PanelBindAccount() : AccountForm("PanelBindAccount", "btn_bind", EVENT_BIND) {
    const auto& texts = StringTable::inst();
    child<stage::InputField>(email).setHint(texts.getStr(StringTable::UI_BIND_ACCOUNT_EMAL_TXT));
    child<stage::InputField>(password).setHint(texts.getStr(StringTable::UI_BIND_ACCOUNT_PW_TXT));
    child<stage::InputField>(repeated).setHint(texts.getStr(StringTable::UI_BIND_ACCOUNT_CONFIRM_PW_TXT));
    raiseOnTap("btn_back", EVENT_BACK);
}

// Confirming switches the button off, and this can bring it back with the fields unchanged. The
// next change in a field decides anew.
void PanelBindAccount::setBindEnabled(bool enabled) {
    child<stage::Button>("btn_bind").setEnabled(enabled);
}

}  // namespace talvek
