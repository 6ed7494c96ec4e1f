/*
 * Switches between a list of chapters, a list of one chapter's stages and the summary page, and
 * passes taps on as events. chapters_ is kept so that the panel can draw the chapters again
 * without asking its owner. Back from the stages or the summary leads to showChapters and raises
 * nothing; only back from the chapters raises an event.
 */
#include "talvek/ui/battle/sweep/panel_battle_sweep_away.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/sweep/sweep_rows.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// The list keeps just the address of rows, so the row class passed in has to outlive it.
ListPage::List sweepList(std::string_view infoKey, ListRecords records, const RowClass& rows, int rowHeight) {
    return {.title = StringTable::inst().getStr(StringTable::UI_BATTLE_SWEEP_AWAY_TITLE_TXT),
            .info = StringTable::inst().getStr(infoKey),
            .icon = "fight_tactical_title_icon",
            .records = std::move(records),
            .rows = &rows,
            .rowHeight = rowHeight};
}

}  // namespace

TALVEK_SYMBOL(PanelBattleSweepAway)

void PanelBattleSweepAway::showHero(ChapterRows chapters) {
    chapters_ = std::move(chapters);
    showChapters();
}

void PanelBattleSweepAway::showChapters() {
    chapterId_.clear();
    auto& page = showNewPage<ListPage>();
    // chapters_ is handed over without a move, since the next way back needs it again.
    auto list = sweepList(StringTable::UI_BATTLE_SWEEP_AWAY_TITLE_TXT02, chapters_,
                          rowsOf<BattleSweepAwayListItem>, CampaignRow::CHAPTER_HEIGHT);
    list.buttons = {page.titleButton("BtnBattleSweepAll", EVENT_PANEL_BATTLE_SWEEP_AWAY_LIST_START_CLICK)};
    list.onBack = {this, &PanelBattleSweepAway::onBack};
    list.onChoose = {this, &PanelBattleSweepAway::onChapter};
    page.showList(std::move(list));
}

void PanelBattleSweepAway::showSubHero(const StageList& stages, std::string chapterId) {
    chapterId_ = std::move(chapterId);
    // Each call makes a new button and keeps it in the member, so that
    // setSweepAwayChapterBtnIsEnabled can reach it later. Before the first call the member is null
    // and that setter does nothing.
    sweepChapterButton_ =
        stage::World::current().get<stage::Symbols>().create<DisableStyleSimpleButton>("BtnBattleSweepAway");
    sweepChapterButton_->listen(stage::on::tap, this, &PanelBattleSweepAway::onSweepChapter);
    auto list = sweepList(StringTable::UI_BATTLE_SWEEP_AWAY_SUB_TITLE_TXT02, stages.list,
                          rowsOf<BattleSweepAwaySubListItem>, CampaignRow::HEIGHT);
    list.buttons = {sweepChapterButton_};
    list.onBack = {this, &PanelBattleSweepAway::showChapters};
    list.largeCard = &largeBossCard;
    showNewPage<ListPage>().showList(std::move(list));
}

// The value isn't stored here, so a list that is shown later needs another call. With the summary
// on show there is no list page, and the call ends quietly.
void PanelBattleSweepAway::setEnergy(std::int32_t energy) const {
    const auto page = shownPage<ListPage>();
    const auto rows = page && page->list() ? page->list()->listPanel() : nullptr;
    if (rows) showAffordable(*rows, energy);
}

// Changes the record in chapters_ and not a row on the screen. An unknown id changes nothing.
void PanelBattleSweepAway::refreshChapterItem(const std::string& count, const std::string& chapterId) {
    const auto chapter = std::ranges::find(chapters_, chapterId, &BattleListItemUiData::dataId);
    if (chapter != chapters_.end()) (*chapter)->sweepAwayInsNum = count;
}

void PanelBattleSweepAway::setSweepAwayChapterBtnIsEnabled(bool enabled) {
    if (sweepChapterButton_) sweepChapterButton_->setEnabled(enabled);
}

// The reference lets the caller fill in sums and switches at once. Its way back is the list of
// chapters, whichever page was shown before.
BattleStartSweepAway& PanelBattleSweepAway::showStartSweepAway() {
    return showNewPage<BattleStartSweepAway>(
        stage::Callback<void()>{this, &PanelBattleSweepAway::showChapters});
}

// The cast leaves itemData null for a record of another type, and the event is still raised.
// subItemData stays empty, which tells a chapter from a stage.
void PanelBattleSweepAway::onChapter(const std::shared_ptr<Record>& chapter) {
    BattleSweepAwayEvent event(EVENT_PANEL_BATTLE_SWEEP_AWAY_ITEM_CLICK);
    event.itemData = std::dynamic_pointer_cast<BattleListItemUiData>(chapter);
    invokeCallback(event);
}

// chapterId_ still names the chapter of the shown stages, because it is cleared only when the
// chapters come back.
void PanelBattleSweepAway::onSweepChapter() {
    BattleSweepAwayChapterEvent event(EVENT_PANEL_BATTLE_SWEEP_AWAY_ITEM_BTN_CLICK);
    event.chapterId = chapterId_;
    invokeCallback(event);
}

void PanelBattleSweepAway::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_BATTLE_SWEEP_AWAY_BACK_CLICK));
}

}  // namespace talvek
