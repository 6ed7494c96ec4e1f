#pragma once

#include "talvek/ui/account/account_form.h"
#include "talvek/ui/pregame/login_event.h"

namespace talvek {

using AccountBindEvent = AccountRegisterEvent;

// Where a player who is known only by his device gives his game an e-mail account. It has the screen to
// itself; SystemModule sends what it is given.
class PanelBindAccount : public AccountForm {
  public:
    static constexpr const char* EVENT_BIND = "event_panel_bind_account_bind_click";
    static constexpr const char* EVENT_BACK = "event_panel_bind_account_back_click";

    PanelBindAccount();

    void setBindEnabled(bool enabled);
};

}  // namespace talvek
