#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

class PanelPVPEntrance;
struct PanelTacticalEvent;
struct SUserDetailBase;

// The way to all fights between players. It also has the two screens that they share: the one on which the
// player orders his heroes, and another player's team.
class PVPEntranceModule : public Module {
  public:
    using Callback = stage::Callback<void()>;
    enum TacticalType { TYPE_COMMON = 0, TYPE_TEMPLE_BLOOD = 1 };

    static PVPEntranceModule& instance();
    PVPEntranceModule();

    void showPVPEntrancePanel();
    void refreshHub();  // the numbers on its buttons, if the player is there
    // `cb` runs after a confirm, and after a back when there is no `cbBack`. The new hero is a reinforcement
    // for the temple's team.
    void showCommonTacticalPanel(Callback cb, Callback cbBack = {}, TacticalType type = TYPE_COMMON,
                                 const std::string& newHeroId = {});
    // For an answer whose code is 0. `cb` shows the screen that the back button leads to.
    void showUserDetailPanel(const SUserDetailBase& msg, Callback cb);

  private:
    static void showLastBloodState(PanelPVPEntrance& hub);
    void onTacticalConfirm(const PanelTacticalEvent& event);

    TacticalType commonTacticalType_ = TYPE_COMMON;
    Callback commonTacticalConfirm_;
};

}  // namespace talvek
