/*
 * Shows a temple floor as a list of two pages, the guards first and the treasure second, with a
 * button on each that leads to the other. Each new floor builds a new list and scroll panel. The
 * buttons follow the list's page, and are hidden while the player holds the list. The grid of
 * rewards is a free function, so it can fill other holders too.
 */
#include "talvek/ui/pvp/temple/temple_floor_info.h"

#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/share/reward_strip.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr int floorPageWidth = 640, floorPageHeight = 380, floorWindowHeight = 410;
// The values are both the places in the vector of pages and the page numbers of the list, so their
// order must stay the same in both.
enum FloorPage { TYPE_GUARDS, TYPE_TREASURE };

// One page: it has either guards or treasure.
struct TempleData : Record, TempleFloorUiData {};

// The corner of a cell, in rows that are centred around (0, 0).
stage::Point centredCell(int index, int cells, int perRow, stage::Point size) {
    // With 7 cells, 5 in a row, there are 2 rows and the last holds 2. For cells 106 by 156, index
    // 0 lies at (-265, -156), index 5 at (-106, 0) and index 6 at (0, 0), so a short row is
    // centred too.
    const int row = index / perRow, rows = (cells + perRow - 1) / perRow;
    const int inRow = std::min(perRow, cells - row * perRow);
    return {(index % perRow - inRow / 2.0) * size.x, (row - rows / 2.0) * size.y};
}

// Draws either kind of page. The kind is not asked for, as the part that the page lacks is empty
// and adds nothing.
class TempleItem : public ListItemOf<TempleData> {
  public:
    TempleItem() : ListItemOf("TempleItem") {}

    void initData(TempleData& page) override {
        auto& holder = child("cardMc");
        // This must come before the guards, because it empties the holder. On a page of guards
        // that is all it does.
        layOutTempleRewards(holder, page.treasure);
        const int guards = int(page.guards.size());
        for (int index = 0; index < guards; ++index) {
            const auto card = stage::make<HomeCard>();
            card->initByHeroUiData(page.guards[std::size_t(index)]);
            card->setScale(0.5);
            // The fourth of 4 guards is alone in its row, so its cell begins at (-73, 0) and its
            // card stands at (-59, 10).
            const auto cell = centredCell(index, guards, 3, {146, 176});
            card->setPosition(cell.x + 14, cell.y + 10);
            holder.addChild(card);
        }
    }
};

}  // namespace

// The holder's old children go first, so it can be filled again. The cells are centred around its
// origin, and no rewards leave it empty.
void layOutTempleRewards(stage::Node& holder, const std::vector<ShareCardData>& rewards) {
    holder.removeChildren();
    const int count = int(rewards.size());
    for (int index = 0; index < count; ++index) {
        const auto& reward = rewards[std::size_t(index)];
        const auto cell = stage::World::current().get<stage::Symbols>().create("TempleReward");
        cell->setName("getCard" + std::to_string(index));
        cell->child("content.card").addChild(makeRewardCard(reward));
        // Cash without a name of its own is labelled with the currency's name; any other reward
        // shows the name it came with.
        const bool isPlainCash = reward.type == Constant::CURRENCY_TYPE_CASH && reward.name.empty();
        cell->child<stage::TextField>("content.name")
            .setText(isPlainCash ? StringTable::inst().getStr(StringTable::CURRENCY_TYPE_CASH) : reward.name);
        const auto place = centredCell(index, count, 5, {106, 156});
        cell->setPosition(place.x, place.y);
        holder.addChild(cell);
    }
}

TALVEK_SYMBOL(TempleFloorInfo)

TempleFloorInfo::TempleFloorInfo() : DisplayBase("TempleFloorInfo") {
    // There is no list until initData. Both buttons begin hidden, and showPageButtons leaves them
    // so as long as the list is missing.
    child("tacticsMc").listen(stage::on::tap, {this, "guards", [this](stage::Event&) {
                                                   list_->showPreList();
                                               }});
    child("rewardsMc").listen(stage::on::tap, {this, "treasure", [this](stage::Event&) {
                                                   list_->showNextList();
                                               }});
    child("listMc").listen(stage::on::press, this, &TempleFloorInfo::hidePageButtons);
    // The release is heard on the root, because a finger that began on the list may be lifted
    // outside it.
    stage::World::current().get<stage::Stage>().root().listen(stage::on::release, this,
                                                              &TempleFloorInfo::showPageButtons);
    hidePageButtons();
}

void TempleFloorInfo::initData(TempleFloorUiData floor) {
    std::vector<TempleData> pages(2);
    pages[TYPE_GUARDS].guards = std::move(floor.guards);
    pages[TYPE_TREASURE].treasure = std::move(floor.treasure);
    list_ = stage::make<ListPanel>(std::move(pages), rowsOf<TempleItem>, this, floorPageHeight,
                                   ListPanel::Highlight::none);
    // The pages have two ends, which fits the single button that each of them offers.
    list_->loop = false;
    list_->setSize(floorPageWidth, floorPageHeight);
    list_->listen(ListPanelEvent::PAGE_INDEX_CHANGE, this, &TempleFloorInfo::showPageButtons);
    // The former floor's scroll panel has to go, or the new one would lie on top of it.
    child("listMc").removeChildren();
    child("listMc").addChild(stage::make<ScrollPanel>(
        list_, stage::make<UIScrollBar>(), floorPageWidth, floorWindowHeight,
        ScrollOptions{.amountPerPage = 1, .isShowPageNumber = false, .bgOptimize = false}));
    list_->showList();
    // Sets the buttons for the page the list opens on, without waiting for a page change.
    showPageButtons();
}

void TempleFloorInfo::hidePageButtons() {
    child("tacticsMc").setVisible(false);
    child("rewardsMc").setVisible(false);
}

void TempleFloorInfo::showPageButtons() {
    // A release anywhere on the stage ends up here, even before the first floor has been set.
    if (!list_) return;
    // The button to the guards shows on the treasure page, and the one to the treasure on the
    // guards' page.
    child("tacticsMc").setVisible(list_->pageIndex() == TYPE_TREASURE);
    child("rewardsMc").setVisible(list_->pageIndex() == TYPE_GUARDS);
}

}  // namespace talvek
