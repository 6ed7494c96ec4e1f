#pragma once

#include <vector>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct ChangeBattleArrayEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::int32_t type = 0;
};

// The overlay in which the player picks a formation. It shows which are open and what they bring, and only
// tells which one was tapped. A tap beside them closes it.
class PanelBattleArray : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_BATTLE_ARRAY_CHANGE_CLICK =
        "event_panel_battle_array_change_click";
    // A higher state is the level that the formation needs.
    static constexpr std::int32_t REACHABLE = 0, OPENED = 1;

    PanelBattleArray();

    void setBattleArray(std::int32_t current) { battleArrayCur_ = current; }
    void initBattleArray(std::vector<std::int32_t> statesByType) { states_ = std::move(statesByType); }
    void showAni();
    void showHideAni(std::int32_t type);  // nothing once the overlay has gone
    void clearPanel();

  private:
    stage::NodePointer makeFlag(std::int32_t type) const;
    void showBonuses();
    void showChoice(bool shown);
    void onShowAniStop();
    void onHideStopAni();
    void onFormationTap(std::int32_t type);

    std::vector<std::int32_t> states_;
    std::int32_t battleArrayCur_ = 1;
    bool isReady_ = false;
};

}  // namespace talvek
