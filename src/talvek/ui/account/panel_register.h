#pragma once

#include "talvek/ui/account/account_form.h"

namespace talvek {

// Where a player makes a new account.
class PanelRegister : public AccountForm {
  public:
    static constexpr const char* EVENT_PANEL_REGISTER_CONFIRM_CLICK = "event_panel_register_confirm_click";
    static constexpr const char* EVENT_PANEL_REGISTER_BACK_CLICK = "event_panel_register_back_click";

    PanelRegister();
};

}  // namespace talvek
