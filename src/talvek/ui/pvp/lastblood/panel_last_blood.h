#pragma once

#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class LastBBattleReport;
class LastBIndex;
class LastBMoraleUp;
class LastBRank;

// The last blood's screen: its main page, the morale before a wave, the reports and the ranking. It stays
// when the player leaves, and `LastBloodModule` keeps its pages up to date whether they are seen or not.
class PanelLastBlood : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_INDEX_BACK = "event_panel_last_blood_index_back";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_INDEX_PLAY_INTRO_CLICK =
        "event_panel_last_blood_index_play_intro_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_MORALE_UP = "event_panel_last_blood_morale_up";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_MORALE_UP_SAVE =
        "event_panel_last_blood_morale_up_save";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_MORALE_UP_GIVE_UP =
        "event_panel_last_blood_morale_up_give_up";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_MORALE_UP_NEXT =
        "event_panel_last_blood_morale_up_next";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_MORALE_UP_FILL =
        "event_panel_last_blood_morale_up_fill";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_MORALE_UP_BACK_CLICK =
        "event_panel_last_blood_morale_up_back_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_BEGIN_FIGHT_CLICK =
        "event_panel_last_blood_begin_fight_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_RANK_CLICK = "event_panel_last_blood_rank_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_RANK_CARD_CLICK =
        "event_panel_last_blood_rank_card_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_BATTLE_REPORT_CLICK =
        "event_panel_last_blood_battle_report_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_BATTLE_REPORT_CONFIRM_CLICK =
        "event_panel_last_blood_battle_report_confirm_click";
    static constexpr const char* EVENT_PANEL_LAST_BLOOD_REWARD_CLICK =
        "event_panel_last_blood_battle_reward_click";

    enum State { INDEX_NOT_OPNE_BATTLE = 1, INDEX_BATTLE_OPNE = 2, INDEX_IN_BATTLE = 3 };
    enum Report { REPORT_WIN = 1, REPORT_LOSE = 2, REPORT_COMBO_WIN = 3 };

    PanelLastBlood();

    LastBIndex& showLastBIndexPanel();
    void showLastBMoraleUpPanel();
    // The lists stay as they were last built. Their back buttons lead to the main page without any event.
    LastBRank& showLastBRankList();
    LastBBattleReport& showLastBBattleReportList();

    // The pages, without showing them.
    LastBIndex& lastBIndexPanel();
    LastBMoraleUp& lastBMoraleUpPanel();
    bool showsLastBMoraleUp() const;

  private:
    stage::Callback<void()> backToIndex();
};

}  // namespace talvek
