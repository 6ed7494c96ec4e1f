#pragma once

#include "talvek/core/display/control/list_panel.h"
#include "talvek/ui/battle/battle_list_ui_data.h"
#include "talvek/ui/battle/battle_select_bar.h"

namespace talvek {

class ScrollPanel;

// The campaign screen: the tabs of the three campaigns over a list of chapters, or a chapter's title over its
// stages, or what one stage drops. It keeps what it shows while other screens are in front.
// `BattleListModule` fills it; a tap on a stage goes to `FightModule`.
class PanelBattle : public DisplayBase {
  public:
    static constexpr const char* EVENT_SHOW_NORMAL = "event_panel_battle_show_normal";
    static constexpr const char* EVENT_SHOW_HERO = "event_panel_battle_show_hero";
    static constexpr const char* EVENT_SHOW_EVENT = "event_panel_battle_show_event";
    // ListItemEvent of a chapter's row
    static constexpr const char* EVENT_SHOW_NORMAL_SUB = "event_panel_battle_show_normal_sub";
    static constexpr const char* EVENT_SHOW_HERO_SUB = "event_panel_battle_show_hero_sub";
    static constexpr const char* EVENT_SHOW_EVENT_SUB = "event_panel_battle_show_event_sub";
    // CardSmallClickEvent of a stage's row
    static constexpr const char* EVENT_SMALL_CARD_CLICK = "event_panel_battle_small_card_click";
    static constexpr const char* EVENT_RETURN_BATTLE_LIST = "event_panel_battle_return_battle_list";
    static constexpr const char* EVENT_INSTANCE_INTRO_CLICK = "event_panel_battle_instance_intro_click";
    static constexpr const char* EVENT_SWEEP_AWAY_CLICK = "event_panel_battle_sweep_away_click";

    PanelBattle();

    void setSize(double width, double height) override;
    void hide() override;
    void destroy() override;

    void showNormal(ChapterRows list);
    void showHero(ChapterRows list, bool isShowLegendBox = false);
    void showEvent(ChapterRows list);
    bool showsEvents() const;
    void updateEvents(ChapterRows list);  // as time passes; it keeps its place
    // Shows the stages of a chapter of any campaign. Without stages, the list that is there stays.
    void showListSub(std::optional<StageList> stages);
    void updateStages(std::optional<StageList> stages);  // of the same chapter; a stage's drops stay open
    bool showsStages() const { return showsStages_; }
    void setEnergy(std::int32_t energy) const;  // of the player; the stages' prices follow
    void keepChaptersPlace();  // the next list of as many chapters begins where this one stands

    void setHeroBattleEnabled(bool enabled, int openLevel = 20);
    void setEventBattleEnabled(bool enabled, int openLevel = 20);

    void showBattleDropCardInfo(ListItem& row, const std::optional<ShareCardData>& battleBoss,
                                const std::vector<ShareCardData>& drops);
    void clearPanel();  // closes it

  private:
    struct ScrollPlace {
        double y = 0;
        int page = 0;
        int rows = 0;
    };

    BattleSelectBar& bar() const { return child<BattleSelectBar>("mc.BattleSelectBar"); }
    void showList(ChapterRows list, BattleSelectBar::Tab tab, const char* rowEvent);
    void replaceList(ListRecords records, const RowClass& rows, const char* rowEvent, ScrollPlace place);
    template <class RowData>
    void updateRows(const std::vector<std::shared_ptr<RowData>>& rows);
    void removeList();
    void showFoes(double rowsEnd, double foot);
    void showLand(const std::string& place);  // an empty name shows the hall again
    ScrollPlace scrollPlace() const;
    void onRowClicked(ListItemEvent& event);

    std::shared_ptr<ScrollPanel> currentPanel_;
    std::shared_ptr<ListPanel> list_;
    const char* rowEvent_ = nullptr;
    int currentTab_ = -1;
    bool showsStages_ = false;
    std::string battleName_;     // the name of the chapter whose stages were shown last
    ScrollPlace chaptersPlace_;  // for the way back from a chapter
    double width_ = 640, height_ = 960;
};

}  // namespace talvek
