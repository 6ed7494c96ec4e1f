#pragma once

#include "talvek/ui/tactical/fight_tactical.h"

namespace talvek {

class SingleSelectListPanel;
struct TacticalFriendUiData;

// The screen before a campaign battle or the last-blood melee. It shows either the team, which is its page
// `tactical`, or the reinforcements on offer. `TacticalModule` fills it.
class PanelTactical : public DisplayBase {
  public:
    enum FightMode : int {
        FIGHT_MODE_NORMAL = 1,  // the player asks for each wave
        FIGHT_MODE_AUTO = 2,    // each wave follows by itself
        FIGHT_MODE_SKIP = 3,    // straight to the result
    };
    enum PanelMode : int { PANEL_MODE_COMMON = 1, PANEL_MODE_LAST_BLOOD = 2 };

    // PanelTacticalEvent
    static constexpr const char* EVENT_START_FIGHT_CLICK = "event_panel_tactical_start_fight_click";
    static constexpr const char* EVENT_BACK_CLICK = "event_panel_tactical_back_click";
    static constexpr const char* EVENT_LAST_BLOOD_START_FIGHT_CLICK =
        "event_panel_tactical_last_blood_start_fight_click";
    static constexpr const char* EVENT_LAST_BLOOD_BACK_CLICK = "event_panel_tactical_last_blood_back_click";
    // TacticalFriendEvent
    static constexpr const char* EVENT_SELECT_FRIEND_CLICK = "event_panel_tactical_select_friend_click";
    static constexpr const char* EVENT_FRIEND_LIST_BACK_CLICK = "event_panel_tactical_friend_list_back_click";
    static constexpr const char* EVENT_REFRESH_FRIEND_LIST_CLICK =
        "event_panel_tactical_refresh_friend_list_click";

    PanelTactical();

    void setSize(double width, double height) override;
    void show() override { tactical().show(); }
    void hide() override;

    FightTactical& tactical() const { return child<FightTactical>("tactical"); }
    void setPanelType(int type);  // shows the team
    void UIStartFight() { tactical().UIStartFight(); }

    void showTacticalFriendList(std::vector<std::shared_ptr<TacticalFriendUiData>> offers,
                                bool isRefreshEnabled = true);
    bool showsFriendList() const { return friendList_ != nullptr; }

  private:
    void removeFriendList();
    void onRefresh();
    void onFriendPicked(const std::shared_ptr<Record>& offer);

    std::shared_ptr<SingleSelectListPanel> friendList_;
    double height_ = 960;
};

}  // namespace talvek
