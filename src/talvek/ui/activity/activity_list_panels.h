#pragma once

#include "talvek/ui/activity/activity_reward_ui_data.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/paged_panel.h"

// The four lists behind the celebrations' hub. They differ in their title, their rows and their events.
namespace talvek {

// A title bar over rows that are only read.
class ActivityListPanel : public PagedPanel {
  protected:
    ActivityListPanel(std::string_view symbol, const char* backEvent)
        : PagedPanel(symbol), backEvent_(backEvent) {}

    void showRows(ListPage::List list);

  private:
    void onBack() { invokeCallback(DisplayEvent(backEvent_)); }

    const char* backEvent_;
};

// The tiers of the bonus for all gold bought. One button claims all that are reached.
class PanelInpourBonus : public ActivityListPanel {
  public:
    static constexpr const char* EVENT_PANEL_INPOUR_BONUS_BACK_CLICK = "event_panel_inpour_bonus_back_click";
    static constexpr const char* EVENT_PANEL_INPOUR_BONUS_RECEIVE_ALL_CLICK =
        "event_panel_inpour_bonus_receive_all_click";
    static constexpr const char* EVENT_PANEL_INPOUR_BONUS_SMALL_CARD_CLICK =
        "event_panel_inpour_bonus_small_card_click";

    PanelInpourBonus() : ActivityListPanel("PanelInpourBonus", EVENT_PANEL_INPOUR_BONUS_BACK_CLICK) {}
    void showInpourBonusList(std::vector<InpourBonusUiData> tiers, std::int32_t inpourCashSum);
};

// The tiers for gold that is bought within a period.
class PanelInpourActivity : public ActivityListPanel {
  public:
    static constexpr const char* EVENT_PANEL_INPOUR_ACTIVITY_BACK_CLICK =
        "event_panel_inpour_activity_back_click";
    static constexpr const char* EVENT_PANEL_INPOUR_ACTIVITY_SMALL_CARD_CLICK =
        "event_panel_inpour_activity_small_card_click";

    PanelInpourActivity()
        : ActivityListPanel("PanelInpourActivity", EVENT_PANEL_INPOUR_ACTIVITY_BACK_CLICK) {}
    void showInpourActivityRewardList(std::vector<ActivityRewardUiData> tiers, const std::string& period);
};

// The tiers for gold that is spent within a period.
class PanelSpendActivity : public ActivityListPanel {
  public:
    static constexpr const char* EVENT_PANEL_SPEND_ACTIVITY_BACK_CLICK =
        "event_panel_spend_activity_back_click";
    static constexpr const char* EVENT_PANEL_SPEND_ACTIVITY_SMALL_CARD_CLICK =
        "event_panel_spend_activity_small_card_click";

    PanelSpendActivity() : ActivityListPanel("PanelSpendActivity", EVENT_PANEL_SPEND_ACTIVITY_BACK_CLICK) {}
    void showSpendActivityRewardList(std::vector<ActivityRewardUiData> tiers, const std::string& period);
};

// The game events that are running or coming.
class PanelActivityInfo : public ActivityListPanel {
  public:
    static constexpr const char* EVENT_PANEL_ACTIVITY_INFO_BACK_CLICK =
        "event_panel_activity_info_back_click";
    static constexpr const char* EVENT_PANEL_ACTIVITY_INFO_SMALL_CARD_CLICK =
        "event_panel_activity_info_small_card_click";

    PanelActivityInfo() : ActivityListPanel("PanelActivityInfo", EVENT_PANEL_ACTIVITY_INFO_BACK_CLICK) {}
    void showActivityInfoList(std::vector<ActivityInfoUiData> events);
};

}  // namespace talvek
