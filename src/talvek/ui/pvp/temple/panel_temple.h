#pragma once

#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class TempleIndex;

// The temple's screen, with the floor page as its only one. `TempleBloodModule` hears its events, and drops
// it when the player leaves.
class PanelTemple : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_BACK = "event_panel_temple_index_back";
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_PLAY_INTRO_CLICK =
        "event_panel_temple_index_play_intro_click";
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_START_CHALLENGE_CLICK =
        "event_panel_temple_index_start_challenge_click";
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_RECEIVE_REWARDS_CLICK =
        "event_panel_temple_index_receive_rewards_click";
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_START_NEXT_CHALLENGE_CLICK =
        "event_panel_temple_index_start_next_challenge_click";
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_BUY_NEW_CHALLENGE_CLICK =
        "event_panel_temple_index_buy_new_challenge_click";
    static constexpr const char* EVENT_PANEL_TEMPLE_INDEX_START_NEW_CHALLENGE_CLICK =
        "event_panel_temple_index_start_new_challenge_click";

    // What the floor page's button offers.
    enum ChallengeType {
        TYPE_COMMON_CHALLENGE,
        TYPE_HAVE_NEW_CHALLENGE,
        TYPE_BUY_NEW_CHALLENGE,
        TYPE_NO_NEW_CHALLENGE,
    };

    PanelTemple() : PagedPanel("PanelTemple") {}

    TempleIndex& showTempleIndex();
};

}  // namespace talvek
