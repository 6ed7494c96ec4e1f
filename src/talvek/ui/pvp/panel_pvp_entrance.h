#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/home/level_lock.h"

namespace talvek {

// The hub behind the bottom bar's tab: a big button for each way to fight other players. Last blood and the
// arena open at a level, and carry a count. The temple's button is laid out, but never shown.
class PanelPVPEntrance : public DisplayBase {
  public:
    static constexpr const char* EVENT_LASTBLOOD_CLICK = "event_panel_pvp_entrance_lastblood_click";
    static constexpr const char* EVENT_COMBAT_POWER_RANK_CLICK =
        "event_panel_pvp_entrance_combat_power_rank_click";
    static constexpr const char* EVENT_ARENA_CLICK = "event_panel_pvp_entrance_arena_click";
    static constexpr const char* EVENT_BOSS_CLICK = "event_panel_pvp_entrance_boss_click";
    static constexpr const char* EVENT_TEMPLEBLOOD_CLICK = "event_panel_pvp_entrance_templeblood_click";

    PanelPVPEntrance();

    void setSize(double width, double height) override;
    void setLastBloodBtnIsEnabled(bool enabled, int openLevel) { lastBlood_.setEnabled(enabled, openLevel); }
    void setArenaBtnIsEnabled(bool enabled, int openLevel) { arena_.setEnabled(enabled, openLevel); }
    void setLastBloodNum(int count);
    void setArenaBtnNum(int count);
    void setLastBloodHaveNewInfo(bool hasNews) { child("modes.new_icon").setVisible(hasNews); }

  private:
    LevelLock lastBlood_, arena_;
};

}  // namespace talvek
