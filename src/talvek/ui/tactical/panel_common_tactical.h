#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/tactical/team_grid.h"

namespace talvek {

// The screen on which the player arranges his team for fights against other players, or for the temple.
// `PVPEntranceModule` fills it and hears its events.
class PanelCommonTactical : public DisplayBase {
  public:
    // The first two are a PanelTacticalEvent.
    static constexpr const char* EVENT_BACK_CLICK = "event_panel_common_tactical_back_click";
    static constexpr const char* EVENT_CONFIRM_CLICK = "event_panel_common_tactical_confirm_click";
    static constexpr const char* EVENT_BATTLE_ARRAY_CLICK = "event_panel_common_tactical_battle_array_click";

    PanelCommonTactical();

    void setSize(double width, double height) override;

    void initData(TeamUiData heros) { grid().initData(std::move(heros)); }
    void clear() { grid().clear(); }
    void setCurbattleArray(int formation);

  private:
    TeamGrid& grid() const { return child<TeamGrid>("team_mc"); }
    void onBack();
    void onConfirm();
};

}  // namespace talvek
