#pragma once

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// The last blood's rewards for points that the player hasn't claimed yet, also those still out of reach.
// `LastBloodModule` hears its events.
class PanelLastBloodBonus : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_BONUS_BACK_HOME =
        "event_panel_last_blood_bonus_back_home";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_BONUS_CLICK = "event_panel_last_blood_bonus_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_BONUS_RECEIVE_ALL =
        "event_panel_last_blood_bonus_receive_all";

    PanelLastBloodBonus() : PagedPanel("PanelLastBloodBonus") {}

    void showBonusList(std::vector<BonusUiData> bonuslist);
    void refreshBonusList(std::vector<BonusUiData> bonuslist);  // where the player has left it
    void removeListItem(std::string_view id);
};

}  // namespace talvek
