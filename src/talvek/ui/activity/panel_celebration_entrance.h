#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/home/level_lock.h"

namespace talvek {

// The hub of all events: tiles in three columns, each with its badge. Its module says which are enabled and
// which are shown; the others close up. Sharing has a tile, which is never shown.
class PanelCelebrationEntrance : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_INPOUR_ACTIVITY_CLICK =
        "event_panel_celebration_entrance_inpour_activity_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_SPEND_ACTIVITY_CLICK =
        "event_panel_celebration_entrance_spend_activity_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_INPOUR_SUM_CLICK =
        "event_panel_celebration_entrance_inpour_sum_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_COMMENT_GOOD_CLICK =
        "event_panel_celebration_entrance_comment_good_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_LOGIN_BONUS_CLICK =
        "event_panel_celebration_entrance_login_bonus_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_ACTIVITY_INFO_CLICK =
        "event_panel_celebration_entrance_activity_info_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_SHARE_CLICK =
        "event_panel_celebration_entrance_share_click";
    static constexpr const char* EVENT_PANEL_CELEBRATION_ENTRANCE_BACK_CLICK =
        "event_panel_celebration_entrance_back_click";

    enum Entry {
        BTN_INPOUR_ACTIVITY,
        BTN_SPEND_ACTIVITY,
        BTN_INPOUR_SUM,
        BTN_COMMENT_GOOD,
        BTN_LOGIN_BONUS,
        BTN_ACTIVITY_INFO,
        BTN_SHARE,
    };

    PanelCelebrationEntrance();

    void setSize(double width, double height) override;
    void setBtnIsEnabled(bool enabled, Entry entry);
    // While it is disabled, a tap tells the level.
    void setLoginBonusIsEnabled(bool enabled, int openLevel) { loginLock_.setEnabled(enabled, openLevel); }
    void setBtnNumber(Entry entry, int number);
    void setBtnIsVisible(bool visible, Entry entry);

  private:
    stage::Node& tile(Entry entry) const;
    void refreshBtn();

    LevelLock loginLock_;
};

}  // namespace talvek
