/*
 * Declares the world bosses' screen and the event names that link its pages to their listener. A
 * page raises an event under one of these names; the listener answers through the references that
 * the methods here return. The show methods change what the player sees, the plain accessors do
 * not.
 */
#pragma once

#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// Declared only, which is enough to return references. Code that calls a method on a page must
// include that page's own header.
class BossBattleReport;
class BossBonus;
class BossDamageRank;
class BossFightIndex;
class BossIndex;

// The world bosses' screen: their list, the page of one, and its ranking, reports and rewards. `BossModule`
// fills and switches the pages, and drops the screen when the player leaves.
class PanelBoss : public PagedPanel {
  public:
    // Pages and listeners should both use these constants, since a mistyped literal would compile
    // and simply not match.
    static constexpr const char* EVENT_PANEL_BOSS_INDEX_BACK = "event_panel_boss_index_back";
    static constexpr const char* EVENT_PANEL_BOSS_INDEX_PLAY_INTRO_CLICK =
        "event_panel_boss_index_play_intro_click";
    static constexpr const char* EVENT_PANEL_BOSS_FIGHT_INDEX_BACK_CLICK =
        "event_panel_boss_fight_index_back_click";
    static constexpr const char* EVENT_PANEL_BOSS_INDEX_ITEM_CLICK = "event_panel_boss_index_item_click";
    static constexpr const char* EVENT_PANEL_BOSS_RANK_CLICK = "event_panel_boss_rank_click";
    static constexpr const char* EVENT_PANEL_BOSS_BATTLE_REPORT_CLICK =
        "event_panel_boss_battle_report_click";
    static constexpr const char* EVENT_PANEL_BOSS_BONUS_CLICK = "event_panel_boss_bonus_click";
    static constexpr const char* EVENT_PANEL_BOSS_TACTICAL_CLICK = "event_panel_boss_tactical_click";
    static constexpr const char* EVENT_PANEL_BOSS_MONEY_BEGIN_FIGHT_CLICK =
        "event_panel_boss_money_begin_fight_click";
    static constexpr const char* EVENT_PANEL_BOSS_CASH_BEGIN_FIGHT_CLICK =
        "event_panel_boss_cash_begin_fight_click";
    static constexpr const char* EVENT_PANEL_BOSS_DAMAGE_RANK_CARD_CLICK =
        "event_panel_boss_damage_rank_card_click";
    static constexpr const char* EVENT_PANEL_BOSS_DAMAGE_RANK_BACK_CLICK = "event_panel_boss_rank_back_click";
    // Arrives as a BossBattleReportEvent that carries the tapped record, while the back event
    // below is a plain DisplayEvent.
    static constexpr const char* EVENT_PANEL_BOSS_BATTLE_REPORT_CONFIRM_CLICK =
        "event_panel_boss_battle_report_confirm_click";
    static constexpr const char* EVENT_PANEL_BOSS_BATTLE_REPORT_BACK_CLICK =
        "event_panel_boss_battle_report_back_click";
    // Carries the one reward that was tapped. The next event, for claiming all, names no reward.
    static constexpr const char* EVENT_PANEL_BOSS_BONUS_ITEM_CLICK = "event_panel_boss_bonus_item_click";
    static constexpr const char* EVENT_PANEL_BOSS_BONUS_RECEIVE_ALL_CLICK =
        "event_panel_boss_bonus_receive_all_click";
    static constexpr const char* EVENT_PANEL_BOSS_BONUS_BACK_CLICK = "event_panel_boss_bonus_back_click";

    // Starts at 1, so a zeroed value is neither state.
    enum State { INDEX_NOT_OPNE_BATTLE = 1, INDEX_BATTLE_OPNE = 2 };

    PanelBoss() : PagedPanel("PanelBoss") {}

    BossIndex& showBossIndex();
    BossFightIndex& showBossFightIndex();
    // This class gives no plain accessor for the ranking or for the reports: to reach either
    // through it is to show it.
    BossDamageRank& showBossDamageRank();
    BossBattleReport& showBossBattleReport();
    BossBonus& showBossBonus();

    // The pages, without showing them.
    BossIndex& bossIndex();
    BossFightIndex& bossFightIndex();
    BossBonus& bossBonus();
    bool showsBossBonus() const;
};

}  // namespace talvek
