/*
 * Sets up the shared account form with its own symbol, button and events, plus a way back.
 */
#include "talvek/ui/account/panel_register.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelRegister)

PanelRegister::PanelRegister()
    : AccountForm("PanelRegister", "btn_confrim", EVENT_PANEL_REGISTER_CONFIRM_CLICK) {
    raiseOnTap("btn_back", EVENT_PANEL_REGISTER_BACK_CLICK);
}

}  // namespace talvek
