/*
 * Switches one screen between chapters, stages and a stage's drops. Each list is built by
 * `replaceList`, which reads the sweep button's visibility and `showsStages_`, so both must be set
 * before it is called. Scroll places are carried over to a new list when tab or chapter and the
 * number of rows still match. If only the contents changed, `updateRows` writes into the records
 * that are already shown, which keeps the rows and an open view of drops alive. Taps on rows and
 * on foes leave as the event in `rowEvent_`.
 */
#include "talvek/ui/battle/panel_battle.h"

#include <algorithm>

#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/battle/battle_drop_card_info.h"
#include "talvek/ui/battle/battle_land.h"
#include "talvek/ui/battle/battle_list_item.h"
#include "talvek/ui/share/blank.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

constexpr int campaignColumnWidth = 640;
constexpr int widestStep = 168;  // between two stations on a road with few of them

}  // namespace

TALVEK_SYMBOL(PanelBattle)

PanelBattle::PanelBattle() : DisplayBase("PanelBattle") {
    raiseOnTap("mc.sweepAwayMc", EVENT_SWEEP_AWAY_CLICK);
}

void PanelBattle::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
    // Centres both columns on a whole pixel: a width of 768 gives 64. The list's height is worked
    // out in `replaceList`, so a new size reaches it with the next list.
    for (const char* column : {"mc", "dropMc"}) child(column).setX(int((width - campaignColumnWidth) / 2));
}

void PanelBattle::hide() {
    if (currentPanel_) currentPanel_->hide();
    bar().hide();
}

void PanelBattle::destroy() {
    // Comes first because it needs `currentPanel_`, which `removeList` lets go.
    hide();
    removeList();
}

void PanelBattle::setHeroBattleEnabled(bool enabled, int openLevel) {
    bar().setTabEnabled(BattleSelectBar::hero, enabled, openLevel);
}

void PanelBattle::setEventBattleEnabled(bool enabled, int openLevel) {
    bar().setTabEnabled(BattleSelectBar::event, enabled, openLevel);
}

// ---------------------------------------------------------------- the lists

void PanelBattle::showNormal(ChapterRows list) {
    showList(std::move(list), BattleSelectBar::normal, EVENT_SHOW_NORMAL_SUB);
}

void PanelBattle::showHero(ChapterRows list, bool isShowLegendBox) {
    child("mc.sweepAwayMc.legendBox").setVisible(isShowLegendBox);
    showList(std::move(list), BattleSelectBar::hero, EVENT_SHOW_HERO_SUB);
}

void PanelBattle::showEvent(ChapterRows list) {
    showList(std::move(list), BattleSelectBar::event, EVENT_SHOW_EVENT_SUB);
}

bool PanelBattle::showsEvents() const {
    return list_ && !showsStages_ && currentTab_ == BattleSelectBar::event;
}

// Meant for when `showsEvents` is true, since the cast below takes the shown records to be
// chapters. With the same ids and types in the same order the rows are refreshed in place;
// otherwise the list is built anew.
void PanelBattle::updateEvents(ChapterRows list) {
    const auto shown = [this](std::size_t index) {
        return std::static_pointer_cast<BattleListItemUiData>(list_->itemData()[int(index)]);
    };
    const ScrollPlace place = scrollPlace();
    // The counts are compared first, so the loop never asks for a record beyond the shown list,
    // nor for one when there is no list.
    bool isSame = place.rows == std::ssize(list);
    for (std::size_t index = 0; isSame && index < list.size(); ++index)
        isSame = shown(index)->dataId == list[index]->dataId &&
                 shown(index)->remainType == list[index]->remainType;
    if (!isSame) {
        // Stored with the new count, as `showList` drops a place whose count differs. When 5
        // events become 6, the place is kept as one of 6 rows and survives.
        if (place.rows <= std::ssize(list)) chaptersPlace_ = {place.y, place.page, int(list.size())};
        return showEvent(std::move(list));
    }
    updateRows(list);
}

// Needs a shown list with at least as many records, of the same type. The records are overwritten,
// not exchanged, so pointers to them stay valid. Rows that don't exist at the moment are skipped.
template <class RowData>
void PanelBattle::updateRows(const std::vector<std::shared_ptr<RowData>>& rows) {
    for (std::size_t index = 0; index < rows.size(); ++index) {
        const auto shown = std::static_pointer_cast<RowData>(list_->itemData()[int(index)]);
        *shown = *rows[index];
        if (const auto& row = list_->itemList()[index]) row->initData(shown);
    }
}

void PanelBattle::showList(ChapterRows list, BattleSelectBar::Tab tab, const char* rowEvent) {
    // A place from another campaign or from a list of another length would point at the wrong
    // rows, so the list then begins at the top.
    if (tab != currentTab_ || chaptersPlace_.rows != std::ssize(list)) chaptersPlace_ = {};
    currentTab_ = tab;
    showsStages_ = false;
    child("mc.sweepAwayMc").setVisible(tab == BattleSelectBar::hero);
    clearPanel();
    showLand({});
    replaceList(std::move(list), rowsOf<BattleListItem>, rowEvent, chaptersPlace_);
    bar().showTabs(tab);
}

void PanelBattle::keepChaptersPlace() {
    // While stages are shown the list's position is theirs; saving it would lose the chapters'
    // place.
    if (!showsStages_) chaptersPlace_ = scrollPlace();
}

void PanelBattle::showListSub(std::optional<StageList> stages) {
    // Must run before `showsStages_` is set below, or the chapters' place would not be saved.
    keepChaptersPlace();
    child("mc.sweepAwayMc").setVisible(false);
    clearPanel();
    if (!stages) return;

    // Compared before `battleName_` is overwritten and while the old list still exists. Only the
    // same chapter with as many stages keeps its place.
    const bool isSameList =
        showsStages_ && stages->chapter_name == battleName_ && scrollPlace().rows == std::ssize(stages->list);
    showsStages_ = true;
    battleName_ = stages->chapter_name;
    showLand(stages->list.empty() ? std::string() : stages->list.front()->place);
    // The old place is read while the arguments are evaluated, before `replaceList` removes the
    // list it belongs to.
    replaceList(std::move(stages->list), rowsOf<BattleSubListItem>,
                UiConstant::EVENT_PANEL_BATTEL_ENTER_FIGHT, isSameList ? scrollPlace() : ScrollPlace());
    bar().showChapter(battleName_);
}

void PanelBattle::updateStages(std::optional<StageList> stages) {
    // Without open drops a rebuilt list does no harm. With them the view holds one of the rows, so
    // the rows must stay and only their contents change. If the count differs, `showListSub`
    // closes the view.
    const auto& drops = child("dropMc").children();
    if (drops.empty() || !stages || scrollPlace().rows != std::ssize(stages->list))
        return showListSub(std::move(stages));
    updateRows(stages->list);
    dynamic_cast<BattleDropCardInfo&>(*drops.front()).refresh();
}

void PanelBattle::setEnergy(std::int32_t energy) const {
    if (showsStages_ && list_) showAffordable(*list_, energy);
}

// The stages stand on the road through their battlefield.
void PanelBattle::showLand(const std::string& place) {
    child("mc.shade").setVisible(place.empty());
    showBattleLand(child("land"), place, width_, height_);
}

PanelBattle::ScrollPlace PanelBattle::scrollPlace() const {
    // Without a list the count is 0, which matches no list that has rows.
    return list_ ? ScrollPlace{list_->y(), list_->pageIndex(), list_->totalItemLength()} : ScrollPlace();
}

void PanelBattle::replaceList(ListRecords records, const RowClass& rows, const char* rowEvent,
                              ScrollPlace place) {
    removeList();
    rowEvent_ = rowEvent;
    auto& holder = child(child("mc.sweepAwayMc").visible() ? "mc.listUnderSweep" : "mc.list");
    // What remains between the holder's top, measured in this panel, and the bar at the bottom.
    const int height = int(height_ - holder.toOther({0, 0}, *this).y) - UiConstant::UI_BOTTOM_HEIGHT;

    list_ = stage::make<ListPanel>(std::move(records), rows, this,
                                   showsStages_ ? CampaignRow::HEIGHT : CampaignRow::CHAPTER_HEIGHT);
    // The test for an empty list also guards the division. In a height of 700, 3 stages would get
    // 233 and are held to 168, 5 get 140, and 10 would get 70 but keep 120 and have to scroll.
    if (showsStages_ && list_->totalItemLength() > 0)
        list_->itemHeight = std::clamp(height / list_->totalItemLength(), CampaignRow::HEIGHT, widestStep);
    list_->setSize(campaignColumnWidth, height);
    list_->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &PanelBattle::onRowClicked});
    currentPanel_ = stage::make<ScrollPanel>(list_, stage::make<UIScrollBar>(), campaignColumnWidth, height);
    list_->setY(place.y);
    list_->setPageIndex(place.page);
    holder.addChild(currentPanel_);
    list_->showList();
    auto& pole = child("mc.pole");
    pole.setVisible(showsStages_ && list_->totalItemLength() > 0);
    // Takes 60, half a row's least height, off the end of the rows, and is never longer than the
    // visible part.
    if (pole.visible()) pole.setHeight(std::min(list_->currentHeight() - CampaignRow::HEIGHT / 2, height));

    const double rowsEnd = holder.y() + list_->currentHeight(), foot = holder.y() + height;
    // Both are emptied, as the list before may have filled the other one.
    child("mc.foes").removeChildren();
    child("mc.guest").removeChildren();
    showsStages_ ? showFoes(rowsEnd, foot) : showHallGuest(child("mc.guest"), rowEvent, rowsEnd, foot);
}

// Those who wait on a short road stand there in full. Who taps one means his stage.
void PanelBattle::showFoes(double rowsEnd, double foot) {
    constexpr int few = 3;
    // With more than three stages no foes are shown.
    if (list_->totalItemLength() > few) return;
    std::vector<stage::NodePointer> cards;
    for (int index = 0; index < list_->totalItemLength(); ++index) {
        const auto card = largeBossCard(*list_->itemData()[index]);
        // Stages without a boss are left out, so a card's position may differ from its stage's.
        // The tap therefore captures the index of the record.
        if (!card) continue;
        const auto finger = stage::make<Blank>();
        finger->setSize(card->localBounds().width, card->localBounds().height);
        finger->listen(stage::on::tap, {this, "foe", [this, index](stage::Event& tap) {
                                            // Looked up at the time of the tap, as the row may be
                                            // absent or frozen by then. A foe thus obeys the same
                                            // lock as its row.
                                            const auto& row = list_->itemList()[std::size_t(index)];
                                            if (row && !row->disable() && !isSwipe(tap))
                                                invokeCallback(ListItemEvent(rowEvent_, row));
                                        }});
        card->addChild(finger);
        cards.push_back(card);
    }
    showHallCards(child("mc.foes"), cards, rowsEnd, foot);
}

void PanelBattle::removeList() {
    list_ = nullptr;
    // The member is null before the panel is destroyed, so a second call finds nothing to do.
    if (const auto scroll = std::exchange(currentPanel_, nullptr)) {
        scroll->removeFromParent();
        scroll->destroy();
    }
}

void PanelBattle::onRowClicked(ListItemEvent& event) {
    // Turns the list's general click into the event of the campaign, or of entering a fight, that
    // `replaceList` was given.
    invokeCallback(ListItemEvent(rowEvent_, event.item));
}

// ---------------------------------------------------------------- a stage's drops

void PanelBattle::showBattleDropCardInfo(ListItem& row, const std::optional<ShareCardData>& battleBoss,
                                         const std::vector<ShareCardData>& drops) {
    // Leaves at most one view in "dropMc", the one that `updateStages` takes from the front.
    clearPanel();
    const auto view = stage::make<BattleDropCardInfo>();
    view->setSize(campaignColumnWidth, height_);
    view->registerBackCallback({this, &PanelBattle::clearPanel});
    view->setListItem(std::static_pointer_cast<ListItem>(row.shared_from_this()));
    view->setBattleBoss(battleBoss);
    view->setBattleDropCard(drops);
    child("dropMc").addChild(view);
    // Only hidden, so the list behind keeps its rows and place until `clearPanel` shows it again.
    child("mc").setVisible(false);
}

void PanelBattle::clearPanel() {
    child("dropMc").removeChildren();
    child("mc").setVisible(true);
}

}  // namespace talvek
