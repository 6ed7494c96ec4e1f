#pragma once

#include <optional>

#include "talvek/ui/activity/login_bonus_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// The player has tapped an active row.
struct LoginBonusEvent : DisplayEvent {
    LoginBonusEvent(std::string name, LoginBonusUiData row)
        : DisplayEvent(std::move(name)), bonusData(std::move(row)) {}

    LoginBonusUiData bonusData;
};

// The login rewards: a list of the next days and the open holidays, from which they are claimed, and a
// preview of a new player's remaining days.
class PanelLoginBonus : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_LOGIN_BONUS_CLOSE_BTN_CLICK =
        "event_panel_login_bonus_close_btn_click";
    static constexpr const char* EVENT_PANEL_LOGIN_BONUS_ITEM_CLICK = "event_panel_login_bonus_item_click";
    static constexpr const char* EVENT_PANEL_LOGIN_BONUS_VIEW_CLOSE_BTN_CLICK =
        "event_panel_login_bonus_view_close_btn_click";

    PanelLoginBonus() : PagedPanel("PanelLoginBonus") {}

    void showLoginBonusList(std::vector<LoginBonusUiData> rows, const std::optional<LoginBonusTip>& tip);
    // The list stays where the player has scrolled it to, also behind an open preview.
    void refreshLoginBonusList(std::vector<LoginBonusUiData> rows, const std::optional<LoginBonusTip>& tip);
    void showLoginBonusListPanel();  // the list as the player left it
    void showLoginBonusView(std::vector<LoginBonusUiData> days);
};

}  // namespace talvek
