/*
 * Shows the arena's front page: the player's rank and tallies around a scrolling map of opponents.
 * Buttons raise PanelArena events, while a tap on a row goes to the callback given at
 * construction. The map is built from rows_, records that refreshBattleMap overwrites in place, so
 * small changes don't need a new list. setSize must come before the first setBattleMapList, which
 * takes the page height from it.
 */
#include "talvek/ui/pvp/arena/arena_index.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/core/util/look_up.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/arena/arena_map_item.h"
#include "talvek/ui/pvp/arena/panel_arena.h"
#include "talvek/ui/pvp/kingdom_emblem.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {

namespace {

// On a page 960 high the map gets 960 - 296 = 664.
constexpr int arenaBarsHeight = 296;  // what header and footer leave uncovered is the map's
constexpr double statisticsTime = 3000;
constexpr int firstRankOfNobodies = 10000;

std::string todayText(std::string_view key, const ArenaTally& tally) {
    return StringTable::inst().getStr(key, {{"$won", tally.wins}, {"$lost", tally.losses()}});
}

}  // namespace

ArenaIndex::ArenaIndex(RowCallback rowTapped) : DisplayBase("ArenaIndex"), rowTapped_(std::move(rowTapped)) {
    raiseOnTap("top.btn_back", PanelArena::EVENT_PANEL_ARENA_INDEX_BACK_CLICK);
    raiseOnTap("btn_refresh", PanelArena::EVENT_PANEL_ARENA_INDEX_REFRESH_CLICK);
    raiseOnTap("bottom.btn_report", PanelArena::EVENT_PANEL_ARENA_INDEX_BATTLE_REPORT_CLICK);
    raiseOnTap("bottom.btn_prestige_rank", PanelArena::EVENT_PANEL_ARENA_PRESTIGE_RANK_CLICK);
    raiseOnTap("bottom.btn_bonus", PanelArena::EVENT_PANEL_ARENA_BONUS_CLICK);
    raiseOnTap("bottom.btn_play_intro", PanelArena::EVENT_PANEL_ARENA_INTRO_CLICK);
    child("top.mouse_mc").listen(stage::on::tap, this, &ArenaIndex::showTips);
    // An empty standing replaces the symbol's own texts with zeros and shows the player as
    // unranked until real data arrives.
    setStanding({});
}

void ArenaIndex::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    pageHeight_ = int(height);
}

void ArenaIndex::setPlayer(const std::string& playName, const std::string& rankName, std::int32_t alliance) {
    child<stage::TextField>("top.playName").setText(playName);
    child<stage::TextField>("top.rankName").setText(rankName);
    showKingdomEmblem(child("top.alliance_icon"), alliance);
}

void ArenaIndex::setStanding(const ArenaStandingUiData& standing) {
    setPrestigeRank(standing.prestigeRank);
    child<stage::TextField>("top.food").setText(std::to_string(standing.food));
    showTally("tips.battles", standing.battles);
    showTally("tips.defences", standing.defences);
    child<stage::TextField>("bottom.today")
        .setMarkup(todayText(StringTable::UI_ARENA_TODAY_ATTACK_TXT, standing.todayBattles) + " / " +
                   todayText(StringTable::UI_ARENA_TODAY_DEFENSE_TXT, standing.todayDefences));
    child<stage::TextField>("bottom.lastTimes").setText(std::to_string(standing.todayBattleLastTimes));
    setRewardsNum(standing.rewardsNum);
}

void ArenaIndex::setRewardsNum(std::int32_t count) {
    child<ShareBtnNumber>("bottom.rewardsNum").setNumber(std::to_string(count));
}

// Exactly one of the three displays is visible: the number for ranks 1 to 9999, the text for
// nobodies from 10000 on, and the one for no rank at 0 or below. The number is written in each
// case, but seen only in the first.
void ArenaIndex::setPrestigeRank(std::int32_t rank) {
    child<stage::TextField>("top.ranked.prestige").setText(std::to_string(rank));
    child("top.ranked").setVisible(rank > 0 && rank < firstRankOfNobodies);
    child("top.nobodiesTxt").setVisible(rank >= firstRankOfNobodies);
    child("top.notInRankTxt").setVisible(rank <= 0);
}

void ArenaIndex::showTally(std::string_view column, const ArenaTally& tally) {
    const auto& numbers = child(column);
    numbers.child<stage::TextField>("amount").setText(std::to_string(tally.amount));
    numbers.child<stage::TextField>("wins").setText(std::to_string(tally.wins));
    numbers.child<stage::TextField>("losses").setText(std::to_string(tally.losses()));
    numbers.child<stage::TextField>("winRate").setText(std::to_string(tally.winPercent()) + "%");
}

// Another tap doesn't keep them longer.
void ArenaIndex::showTips() {
    child("tips").setVisible(true);
    GlobalTimer::instance().addCallback({this, &ArenaIndex::hideTips}, statisticsTime,
                                        GlobalTimer::Repeat::once);
}

void ArenaIndex::setBattleMapList(std::vector<ArenaMapUiData> list) {
    const auto idOf = [](const auto& row) { return std::pair(row->id, row->isBattle); };
    // The same opponents in the same order, compared by id and isBattle, mean that just their
    // details can have changed. The rows are then updated where they are, and the list isn't
    // rebuilt. Two empty lists are equal as well, so a first call without opponents creates no
    // map_.
    if (std::ranges::equal(rows_, list, {}, idOf, [&](const auto& row) { return idOf(&row); })) {
        // Each row is found by its own index field, which therefore has to match its position in
        // the list.
        for (const auto& row : list) refreshBattleMap(row, row.index);
        return;
    }
    constexpr int width = int(PagedPanel::PAGE_WIDTH);
    // rows_ and map_ are replaced together, so whenever rows_ holds anything there is a map_ to go
    // with it. refreshBattleMap relies on that when it uses map_ after finding a row.
    rows_ = sharedRecords(std::move(list));
    map_ = stage::make<ListPanel>(rows_, rowsOf<ArenaMapItem>, this, ArenaMapItem::HEIGHT,
                                  ListPanel::Highlight::none);
    map_->setSize(width, pageHeight_);
    map_->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &ArenaIndex::onRow});
    child("mapList").removeChildren();
    child("mapList").addChild(stage::make<ScrollPanel>(
        map_, stage::make<UIScrollBar>(), width, pageHeight_ - arenaBarsHeight,
        ScrollOptions{
            .amountPerPage = 0, .isShowPageNumber = false, .bgOptimize = false, .backwardShow = true}));
    map_->showList();
}

void ArenaIndex::refreshBattleMap(const ArenaMapUiData& data, int index) {
    const auto& row = lookUp(rows_, index);
    // An index without a row changes nothing.
    if (!row) return;
    *row = data;
    // The record is already up to date here. If the list has no item at this index, there is
    // simply nothing to redraw.
    if (const auto& item = lookUp(map_->itemList(), index)) static_cast<ArenaMapItem&>(*item).updateData(row);
}

bool ArenaIndex::isAttackable(const ArenaMapUiData& opponent) const {
    // The id alone isn't enough: a row with the same id but another isBattle is a different entry.
    // An opponent who has left the list, or whose row is disabled, gives false, and so does an
    // empty list.
    return std::ranges::any_of(rows_, [&](const auto& row) {
        return row->id == opponent.id && row->isBattle == opponent.isBattle && !row->isDisable;
    });
}

}  // namespace talvek
