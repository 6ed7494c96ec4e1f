/*
 * Fills three pages of the arena with lists: the report of past fights, the rewards and the
 * ranking of lords. Each page turns its records into a list description, names the class that
 * draws a row, and hands it all to its base page. Taps come back as callbacks and leave as
 * `PanelArena` events, with the tapped record or kingdom attached where the listener needs it. The
 * report raises an event to go back, while the rewards and the ranking keep a callback from their
 * constructor and pass it on with each new list.
 */
#include "talvek/ui/pvp/arena/arena_lists.h"

#include <algorithm>
#include <array>

#include "stage/text_field.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/pvp/arena/panel_arena.h"
#include "talvek/ui/pvp/claim_list.h"
#include "talvek/ui/pvp/kingdom_emblem.h"
#include "talvek/ui/pvp/ranking_rows.h"
#include "talvek/ui/share/single_select_list_panel.h"

namespace talvek {

namespace {

// Draws one fight and offers revenge on it. The button's tap is bound once in the constructor, and
// the record is looked up only when the tap comes, so the event tells of the fight the row holds
// at that moment.
class ArenaBattleReportItem : public ListRowOf<ArenaBattleReportUiData> {
  public:
    ArenaBattleReportItem() : ListItemOf("ArenaBattleReportItem") {
        onOwnTap("btn_back_attack", {this, &ArenaBattleReportItem::onRevenge});
    }

    // Every part that can be absent is switched both on and off here, so filling the same row
    // again leaves no mark of the earlier fight.
    void initData(ArenaBattleReportUiData& report) override {
        child("card").setVisible(report.heroCard.has_value());
        if (report.heroCard) child<CardSmall>("card").initByHeroUiData(*report.heroCard);
        child<stage::TextField>("vs_palyer_name").setText(report.vsPlayerName);
        child<stage::TextField>("rankMc.num").setText(std::to_string(report.rank));
        showKingdomEmblem(child("alliance_icon"), report.alliance, "kingdom_small_icon_");

        // A fight that moved no points hides the whole field, so zero never reaches the sign and
        // colour below.
        child("foodMc").setVisible(report.food != 0);
        auto& points = child<stage::TextField>("foodMc.num");
        points.setColour(report.food > 0 ? 0x00FF00 : 0xFF0000);
        // Only a gain needs its sign added, since `std::to_string` writes the minus itself: 25
        // reads "+25" in green and -10 reads "-10" in red.
        points.setText((report.food > 0 ? "+" : "") + std::to_string(report.food));

        // The marks are tested one by one instead of as either-or. A record left at its default of
        // -1 matches no code and shows neither mark of the pair.
        child("attack").setVisible(report.battleType == PanelArena::BATTLE_ATTACK);
        child("defence").setVisible(report.battleType == PanelArena::BATTLE_OBSERVE);
        child("won").setVisible(report.state == PanelArena::BATTLE_WIN);
        child("lost").setVisible(report.state == PanelArena::BATTLE_LOSE);
        // `isAttack` alone decides about revenge; the kind of fight and its result are not looked
        // at here.
        child("btn_back_attack").setVisible(report.isAttack);
    }

  private:
    void onRevenge() {
        invokeCallback(
            ArenaBattleReportEvent(PanelArena::EVENT_PANEL_ARENA_BATTLE_REPORT_STRIKE_BACK_CLICK, data()));
    }
};

struct ArenaRankItem : RankingRowOf<ArenaRankUiData> {
    ArenaRankItem() : RankingRowOf(PanelArena::EVENT_PANEL_ARENA_RANK_SMALL_CARD_CLICK) {}

    void initData(ArenaRankUiData& row) override {
        showLord(row);
        showScore(row.food);
    }
};

// A tab's label is also the name of its event, which stays inside the page.
struct KingdomTab {
    const char* label;
    std::int32_t alliance;
};
// The order matters: the tabs are built from it, and `showRankList` turns a kingdom into a tab
// number by its place here. A new kingdom needs only a new entry.
constexpr std::array kingdomTabs{
    KingdomTab{"ArenaRankAll", Constant::ALLIANCE_ALL},
    KingdomTab{"ArenaRankWei", Constant::ALLIANCE_WEI},
    KingdomTab{"ArenaRankShu", Constant::ALLIANCE_SHU},
    KingdomTab{"ArenaRankWu", Constant::ALLIANCE_WU},
};

// The label goes in twice, as the tab's text key and as its event name, which the constructor of
// `ArenaRank` listens for.
ListPage::Tabs arenaRankTabs() {
    ListPage::Tabs tabs;
    for (const auto& tab : kingdomTabs) tabs.push_back({tab.label, tab.label});
    return tabs;
}

}  // namespace

void ArenaBattleReport::initData(std::vector<ArenaBattleReportUiData> reports) {
    showList({
        .title = StringTable::inst().getStr(StringTable::UI_ARENA_BATTLE_REPORT_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_LASTB_BATTLE_REPORT_INTRO_TXT),
        .icon = "lastB_battleReport_title_icon",
        .records = std::move(reports),
        .rows = &rowsOf<ArenaBattleReportItem>,
        .rowsPerPage = 0,
        .emptyKey = StringTable::UI_ARENA_REPORT_EMPTY_TXT,
        .onBack = {this, &ArenaBattleReport::onBack},
        .onChoose = {this, &ArenaBattleReport::onReport},
    });
}

void ArenaBattleReport::onBack() {
    invokeCallback(DisplayEvent(PanelArena::EVENT_PANEL_ARENA_BATTLE_REPORT_BACK_CLICK));
}

// The base page knows rows only as `Record`. The cast holds because `initData` puts nothing but
// battle reports into this list.
void ArenaBattleReport::onReport(const std::shared_ptr<Record>& report) {
    invokeCallback(ArenaBattleReportEvent(PanelArena::EVENT_PANEL_ARENA_BATTLE_REPORT_ITEM_CLICK,
                                          std::static_pointer_cast<ArenaBattleReportUiData>(report)));
}

void ArenaBonus::showBonusList(std::vector<BonusUiData> bonuslist) {
    auto rewards = claimListOf(*this, std::move(bonuslist), PanelArena::EVENT_PANEL_ARENA_BONUS_ITEM_CLICK,
                               PanelArena::EVENT_PANEL_ARENA_BONUS_RECEIVE_ALL_CLICK);
    // The way back is added to the finished description, and has to be set before `showList` takes
    // it over.
    rewards.onBack = back_;
    showList(std::move(rewards));
}

void ArenaBonus::removeListItem(std::string_view id) {
    ListPage::removeRow<BonusUiData>(id);
}

ArenaRank::ArenaRank(stage::Callback<void()> back)
    : RankingPage({.score = StringTable::UI_ARENA_OWN_SCORE_TXT,
                   .rankNumber = StringTable::UI_ARENA_RANK_NUMBER_TXT,
                   .rewardTitle = StringTable::UI_ARENA_RANK_REWARD_TITLE_TXT},
                  arenaRankTabs()),
      back_(std::move(back)) {
    setName("ArenaRank");
    // Each tab's inner event is translated into a public one that carries the kingdom's code.
    // `tab` is captured by value, so the callback doesn't depend on the loop variable.
    for (const auto& tab : kingdomTabs) {
        addCallback(tab.label,
                    {this, tab.label, [this, tab](Message&) {
                         invokeCallback(ArenaRankChangeAllianceEvent(
                             PanelArena::EVENT_PANEL_ARENA_CHANGE_PRESTIGE_RANK_CLICK, tab.alliance));
                     }});
    }
}

// The tab is marked by position: `ALLIANCE_SHU` stands third in the table and gives 2. The kingdom
// must be one of the four, because one that isn't found gives 4, which is past the last tab.
void ArenaRank::showRankList(std::vector<ArenaRankUiData> rows, std::int32_t alliance) {
    showRanking({
        .title = StringTable::inst().getStr(StringTable::UI_ARENA_RANK_TXT),
        .icon = "lastB_rank_title_icon",
        .records = std::move(rows),
        .rows = &rowsOf<ArenaRankItem>,
        .emptyKey = StringTable::UI_RANK_EMPTY_TXT,
        .tab = int(std::ranges::find(kingdomTabs, alliance, &KingdomTab::alliance) - kingdomTabs.begin()),
        .onBack = back_,
    });
}

}  // namespace talvek
