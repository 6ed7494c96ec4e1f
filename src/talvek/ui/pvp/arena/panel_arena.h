/*
 * Declares the panel through which the arena's pages are reached, and the event names by which
 * they report taps. Whoever fills a page gets it by reference from its accessor, and puts it on
 * screen with the matching show method. Filling and showing are thus separate steps, and a page
 * can be filled while another is in view. The fight codes are inherited, so that rows can name
 * them through the panel.
 */
#pragma once

#include "talvek/ui/pvp/arena/arena_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// Forward declarations are enough here, as the pages appear only as references. Code that calls a
// page's own methods has to include that page's header.
class ArenaBattleReport;
class ArenaBonus;
class ArenaFightResult;
class ArenaIndex;
class ArenaRank;
struct ListItemEvent;

// The arena: one of its five pages, and above it the view that opens when an opponent is tapped. ArenaModule
// fills the pages and hears their events.
class PanelArena : public PagedPanel, public ArenaFightCodes {
  public:
    // The names are the link between the sender and the listener, and each must stay unique. The
    // type of the event goes with its name, so a listener may only cast to the type that is raised
    // under it.
    static constexpr const char* EVENT_PANEL_ARENA_INDEX_BACK_CLICK = "event_panel_arena_index_back_click";
    static constexpr const char* EVENT_PANEL_ARENA_START_FIGHT_CLICK = "event_panel_arena_start_fight_click";
    static constexpr const char* EVENT_PANEL_ARENA_INDEX_REFRESH_CLICK =
        "event_panel_arena_index_refresh_click";
    static constexpr const char* EVENT_PANEL_ARENA_INDEX_BATTLE_REPORT_CLICK =
        "event_panel_arena_index_battle_report_click";
    static constexpr const char* EVENT_PANEL_ARENA_BATTLE_REPORT_BACK_CLICK =
        "event_panel_arena_battle_report_back_click";
    // Comes as an `ArenaBattleReportEvent` with the fight to avenge, as does the tap on a whole
    // report row.
    static constexpr const char* EVENT_PANEL_ARENA_BATTLE_REPORT_STRIKE_BACK_CLICK =
        "event_panel_arena_battle_report_strike_back_click";
    // A plain event without the opponent; it is raised in place of opening his view when he has
    // been attacked already.
    static constexpr const char* EVENT_PANEL_ARENA_BATTLE_DISABLED_ITEM_CLICK =
        "event_panel_arena_battle_disabled_item_click";
    static constexpr const char* EVENT_PANEL_ARENA_BATTLE_REPORT_ITEM_CLICK =
        "event_panel_arena_battle_report_item_click";
    static constexpr const char* EVENT_PANEL_ARENA_PRESTIGE_RANK_CLICK =
        "event_panel_arena_prestige_rank_click";
    // Comes as an `ArenaRankChangeAllianceEvent`, which carries a kingdom's code and no row. The
    // tab's tap only asks for the other ranking; the rows come later through `showRankList`.
    static constexpr const char* EVENT_PANEL_ARENA_CHANGE_PRESTIGE_RANK_CLICK =
        "event_panel_arena_change_prestige_rank_click";
    static constexpr const char* EVENT_PANEL_ARENA_BONUS_CLICK = "event_panel_arena_bonus_click";
    static constexpr const char* EVENT_PANEL_ARENA_RANK_SMALL_CARD_CLICK =
        "event_panel_arena_rank_small_card_click";
    static constexpr const char* EVENT_PANEL_ARENA_INTRO_CLICK = "event_panel_arena_intro_click";
    static constexpr const char* EVENT_PANEL_ARENA_BONUS_ITEM_CLICK = "event_panel_arena_bonus_item_click";
    static constexpr const char* EVENT_PANEL_ARENA_BONUS_RECEIVE_ALL_CLICK =
        "event_panel_arena_bonus_receive_all_click";
    static constexpr const char* EVENT_PANEL_ARENA_FIGHT_RESULT_STRIKE_BACK_CLICK =
        "event_panel_arena_fight_result_strike_back_click";
    static constexpr const char* EVENT_PANEL_ARENA_FIGHT_RESULT_LEAVE_CLICK =
        "event_panel_arena_fight_result_leave_click";

    PanelArena() : PagedPanel("PanelArena") {}

    void setSize(double width, double height) override;
    void hide() override;

    // Each makes its page on first use, without showing it.
    ArenaIndex& arenaIndex();
    ArenaBattleReport& arenaBattleReport();
    ArenaRank& arenaRank();
    ArenaBonus& arenaBonus();
    ArenaFightResult& arenaFightResult();

    void showArenaIndex();
    void showArenaBattleReport();
    void showArenaRank();
    void showArenaBonus();
    void showArenaFightResult();
    // These tell whether that page is the one in view, which isn't the same as whether it has been
    // made.
    bool showsArenaBattleReport() const;
    bool showsArenaRank() const;
    bool showsArenaBonus() const;

    void closeBattle();  // the look at an opponent who is beaten or has left the map; any other stays open

  private:
    void onMapRow(ListItemEvent& event);
};

}  // namespace talvek
