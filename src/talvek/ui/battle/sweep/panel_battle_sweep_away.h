#pragma once

#include "talvek/ui/battle/sweep/battle_start_sweep_away.h"
#include "talvek/ui/battle/sweep/sweep_events.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class DisableStyleSimpleButton;

// The sweep's screen: the hero chapters, the five-star stages of one, or the summary before the start. It
// decides nothing, but finds the way back to the chapters by itself.
class PanelBattleSweepAway : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_BACK_CLICK =
        "event_panel_battle_sweep_away_back_click";
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_LIST_START_CLICK =
        "event_panel_battle_sweep_away_list_start_click";
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_START_CLICK =
        "event_panel_battle_sweep_away_start_click";
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_ITEM_BTN_CLICK =
        "event_panel_battle_sweep_away_item_btn_click";
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_ITEM_CLICK =
        "event_panel_battle_sweep_away_item_click";
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_SELECT_SUB_ITEM_CLICK =
        "event_panel_battle_sweep_away_select_sub_item_click";
    static constexpr const char* EVENT_PANEL_BATTLE_SWEEP_AWAY_SETTING_CLICK =
        "event_panel_battle_sweep_away_setting_click";
    enum Switch : std::int32_t {
        AUTO_USE_ENERGY_OFF_AND_ON = 0,
        AUTO_SELL_CARD_OFF_AND_ON = 1,
        AUTO_BUY_ENERGY_OFF_AND_ON = 2,
        AUTO_BUY_BATTLE_TIMES_OFF_AND_ON = 3,
    };

    PanelBattleSweepAway() : PagedPanel("PanelBattleSweepAway") {}

    void showHero(ChapterRows chapters);
    void setChapters(ChapterRows chapters) { chapters_ = std::move(chapters); }  // for the way back to them
    void showSubHero(const StageList& stages, std::string chapterId);
    // Empty while the list of chapters is shown.
    const std::string& shownChapter() const { return chapterId_; }
    void setEnergy(std::int32_t energy) const;  // of the player; the stages' prices follow
    // It shows when the chapters are drawn the next time.
    void refreshChapterItem(const std::string& count, const std::string& chapterId);
    void setSweepAwayChapterBtnIsEnabled(bool enabled);
    BattleStartSweepAway& showStartSweepAway();
    // Null while a list is shown.
    std::shared_ptr<BattleStartSweepAway> startSweepAway() const { return shownPage<BattleStartSweepAway>(); }

  private:
    void showChapters();
    void onChapter(const std::shared_ptr<Record>& chapter);
    void onSweepChapter();
    void onBack();

    ChapterRows chapters_;
    std::string chapterId_;
    std::shared_ptr<DisableStyleSimpleButton> sweepChapterButton_;
};

}  // namespace talvek
