/*
 * Shows records as pages of rows, made a few per frame and attached only near the window unless
 * showAll is set. items_ runs parallel to itemDataList_, and an empty slot is a row not made yet.
 * showList clears the display, makes part of the page at once and calls startBuild, which queues
 * indices for addItem; once the queue is empty, addItemFinish lets the rows take presses.
 * Scrolling attaches and detaches rows through setPosition. New records appear only with the next
 * showList, and in the memory model detached rows wait in objectPool_ for reuse.
 */
#include "talvek/core/display/control/list_panel.h"

#include <algorithm>

#include "stage/awaited_pictures.h"
#include "stage/errors.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/core_constant.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"

namespace talvek {

// All records form one page until a page size is set. Members are initialized in the order of
// their declaration, so itemDataList_ must be declared before items_ and amountPerPage_, which
// read its size.
ListPanel::ListPanel(ListRecords data, const RowClass& dispClazz, DisplayBase* panel, int itemHeightDefault,
                     Highlight highlight)
    : itemHeight(itemHeightDefault),
      itemDataList_(std::move(data)),
      itemDispClazz_(&dispClazz),
      items_(std::size_t(itemDataList_.size())),
      panel_(panel),
      highlight_(highlight),
      amountPerPage_(itemDataList_.size()),
      displayHeight_(CoreConstant::run().UIMAIN_HEIGHT) {
    if (panel) panelAlive_ = panel->signOfLife();
}

void ListPanel::setSize(double width, double height) {
    outerWidth_ = int(width);
    outerHeight_ = int(height);
}

void ListPanel::setDisplayArea(int topY, int height) {
    displayTopY_ = topY;
    displayHeight_ = height;
}

// ---------------------------------------------------------------- records

void ListPanel::setItemData(ListRecords data) {
    itemDataList_ = std::move(data);
    // Drops the slots, but rows on display remain children until showList removes them.
    items_.assign(std::size_t(itemDataList_.size()), nullptr);
    waiting_.clear();
    stayOnLastPage();
}

void ListPanel::removeItemData(const std::shared_ptr<Record>& data) {
    if (!data) {
        Utility::debug(*this, "removeItemData error! item is null!");
        return;
    }
    const int index = itemDataList_.indexOf(*data);
    if (index < 0) {
        Utility::debug(*this, "removeItemData error! can not found:" + std::string(data->recordClass().name));
        return;
    }
    // The slot goes together with the record, or every later row would stand for the wrong one.
    // There may be fewer slots than records.
    if (index < int(items_.size())) items_.erase(items_.begin() + index);
    itemDataList_.erase(index);
    stayOnLastPage();
    // Receivers hear of it when the record is gone but the old rows still show.
    ListPanelEvent changed(ListPanelEvent::ITEM_AMOUNT_CHANGE);
    raise(changed);
    showList();
}

void ListPanel::disableItem(int index) {
    // The state belongs to the row, not the record: with no row made at this index, nothing is
    // kept for later.
    if (const auto& item = lookUp(items_, index)) item->setDisable(true);
}

void ListPanel::enableItem(int index) {
    if (const auto& item = lookUp(items_, index)) item->setDisable(false);
}

// ---------------------------------------------------------------- pages

int ListPanel::pageAmount() const {
    // Without a page size everything is on one page.
    if (amountPerPage_ <= 0) return totalItemLength() > 0 ? 1 : 0;
    // Rounds up: 21 records at 10 a page make 3 pages.
    return (totalItemLength() + amountPerPage_ - 1) / amountPerPage_;
}

ListPanel::Range ListPanel::page(int index) const {
    const int total = totalItemLength();
    if (amountPerPage_ <= 0) return index == 0 ? Range{0, total} : Range{0, 0};
    // With 21 records at 10 a page, page 2 is 20 to 21, while pages 3 and -1 come out empty.
    // Callers can thus ask for neighbours that don't exist.
    return {std::clamp(index * amountPerPage_, 0, total), std::clamp((index + 1) * amountPerPage_, 0, total)};
}

int ListPanel::itemBeginIndex() const {
    // Gives -1 for an empty list.
    return std::min(page(pageIndex_).begin, totalItemLength() - 1);
}

int ListPanel::itemEndIndex() const {
    return page(pageIndex_).end;
}

void ListPanel::setPageIndex(int index) {
    // With 3 pages and loop, 3 leads to 0 and -1 to 2. An empty list has a last page of -1, which
    // the index takes on without loop; that page is empty, and the next call with records leads
    // back to 0.
    const int last = pageAmount() - 1;
    if (index < 0) index = loop ? last : 0;
    if (index > last) index = loop ? 0 : last;
    pageIndex_ = index;
    ListPanelEvent changed(ListPanelEvent::PAGE_INDEX_CHANGE);
    changed.pageIndex = pageIndex_;
    raise(changed);
}

void ListPanel::stayOnLastPage() {
    pageIndex_ = std::min(pageIndex_, std::max(pageAmount() - 1, 0));
}

void ListPanel::showNextList() {
    turnPage(Turn::forth);
}

void ListPanel::showPreList() {
    turnPage(Turn::back);
}

void ListPanel::turnPage(Turn turn) {
    // The arrow goes with its page, and a quick second tap means that of the next one.
    stage::World::current().get<stage::Stage>().forgetTap();
    const int step = int(turn);
    const bool isOutermost = pageIndex_ == (turn == Turn::forth ? pageAmount() - 1 : 0);
    // Someone changed the records without a showList, so the slots no longer match them and can't
    // be moved over.
    const bool ownerChangedRecords = int(items_.size()) != totalItemLength();
    if (isOutermost || !cachePageEnable || ownerChangedRecords) {
        setPageIndex(pageIndex_ + step);
        setY(0);
        showList();
        return;
    }
    // The neighbour on one side goes, the two other pages move over.
    const Range dropped = page(pageIndex_ - step);
    // Going from page 3 to 4, page 2 goes, 3 and 4 are moved, and 5 is made by startBuild.
    for (int index = dropped.begin; index < dropped.end; ++index) detachRow(index);
    // Comes before the rows are placed, because placeOf measures from the current page.
    setPageIndex(pageIndex_ + step);
    for (const int shown : {pageIndex_ - step, pageIndex_}) {
        for (int index = page(shown).begin; index < page(shown).end; ++index) {
            const stage::Point place = placeOf(index);
            if (const auto& item = items_[std::size_t(index)]) item->setPosition(place.x, place.y);
        }
    }
    setY(0);
    startBuild();
}

// ---------------------------------------------------------------- rows

stage::Point ListPanel::placeOf(int index) const {
    // At 10 a page, 300 wide and 50 a row, index 23 seen from page 1 lies at x 300, one page to
    // the right, and y 150, the fourth row.
    const int ofPage = amountPerPage_ > 0 ? index / amountPerPage_ : 0;
    return {double(ofPage - pageIndex_) * outerWidth_, double(index - page(ofPage).begin) * itemHeight};
}

bool ListPanel::isInDisplayArea(double rowY, double listY) const {
    // The window's top in the list's own coordinates. With displayTopY_ 0, a list at -120, a
    // height of 400 and rows of 50, rows from 70 to 520 count, so one that is partly cut off at
    // the top stays.
    const double top = displayTopY_ - listY;
    return rowY >= top - itemHeight && rowY <= top + displayHeight_;
}

std::shared_ptr<ListItem> ListPanel::rowFor(const RowClass& wanted) {
    if (displayerModel == DISPLAY_MODEL_MEMORY) {
        // Searches from the row pooled last. The class must match exactly; a row of a derived
        // class isn't taken.
        const auto pooled = std::find_if(objectPool_.rbegin(), objectPool_.rend(),
                                         [&](const auto& item) { return wanted.made(*item); });
        if (pooled != objectPool_.rend()) {
            auto item = std::move(*pooled);
            // The base of the next reverse iterator is the forward iterator to this very element.
            objectPool_.erase(std::next(pooled).base());
            return item;
        }
    }
    return wanted.make();
}

std::shared_ptr<ListItem> ListPanel::createItem(int index) {
    const std::shared_ptr<Record> record = itemDataList_[index];
    // A record may bring its own row class, which goes before the list's.
    const auto* ownRows = dynamic_cast<const ListItemData*>(record.get());
    const auto item = rowFor(ownRows && ownRows->strClass ? *ownRows->strClass : *itemDispClazz_);
    item->setPanel(panelAlive_.expired() ? nullptr : panel_);
    item->setSize(outerWidth_, outerHeight_);
    // Set apart from initData, so the row knows its record even if filling it fails.
    item->setData(record);
    // A record that can't be shown costs its own row alone.
    stage::World::current().get<stage::Errors>().guard("initData", [&] { item->initData(record); });
    const stage::Point place = placeOf(index);
    item->setPosition(place.x, place.y);
    return item;
}

void ListPanel::detachRow(int index) {
    auto& item = items_[std::size_t(index)];
    if (!item || item->parent() != this) return;
    removeChild(*item);
    // Moving empties the slot, so the row is made or fetched again when needed. In other models it
    // stays in its slot, detached but filled.
    if (displayerModel == DISPLAY_MODEL_MEMORY) objectPool_.push_back(std::move(item));
}

void ListPanel::setPosition(double x, double y) {
    // Only vertical movement changes which rows are in view.
    if (y != this->y()) {
        for (int index = page(pageIndex_).begin; index < std::min(itemEndIndex(), int(items_.size()));
             ++index) {
            const auto& item = items_[std::size_t(index)];
            if (!item) continue;
            const bool isShown = item->parent() == this;
            const stage::Point place =
                placeOf(index);  // a row before it may have gone since it was last shown
            // Rows already in the right state are left alone, which keeps scrolling cheap.
            if (isInDisplayArea(place.y, y) == isShown) continue;
            if (isShown) {
                removeChild(*item);
            } else {
                item->setPosition(place.x, place.y);
                addChild(item);
            }
        }
    }
    // Comes last: the check above compares the new y with the old one.
    DisplayBase::setPosition(x, y);
}

// ---------------------------------------------------------------- showing a page, some rows a frame

void ListPanel::showList() {
    // Works on a copy, since removeChild changes the list of children.
    for (const auto& child : std::vector(children().begin(), children().end())) {
        removeChild(*child);
        const auto item = std::dynamic_pointer_cast<ListItem>(child);
        if (item && displayerModel == DISPLAY_MODEL_MEMORY) objectPool_.push_back(item);
    }
    if (displayerModel == DISPLAY_MODEL_MEMORY) items_.clear();
    items_.resize(std::size_t(totalItemLength()));
    // Brings the index back into range if the pages have become fewer, and raises the page event
    // even if it stays the same.
    setPageIndex(pageIndex_);
    // A page that has become shorter may end above the window.
    if (!showAll)
        DisplayBase::setPosition(x(), std::max(y(), double(std::min(displayHeight_ - currentHeight(), 0))));

    // Most of what comes into view is there at once, the rest in the next frames.
    const auto [begin, end] = page(pageIndex_);
    createAtOnce(begin, std::min(begin + getDisplayAreaAmount() * 3 / 4, end));
    if (backwardShow) createAtOnce(std::max(end - getDisplayAreaAmount(), 0), end);
    startBuild();
}

// All of the first half and every other row after it.
void ListPanel::createAtOnce(int begin, int end) {
    // For 0 to 9 half is 4, so rows 0 to 4, 6 and 8 are made here, and addItem makes 5 and 7. Rows
    // made here aren't attached yet; addItem does that too.
    const int half = (begin + end) / 2;
    for (int index = begin; index < end; ++index) {
        if (index < half || index % 2 == 0) items_[std::size_t(index)] = createItem(index);
    }
}

// What the player sees stays until all new rows in view are there.
void ListPanel::startBuild() {
    stage::World::current().get<stage::AwaitedPictures>().await();
    waiting_.clear();
    const auto wait = [this](int pageNumber) {
        for (int index = page(pageNumber).begin; index < page(pageNumber).end; ++index)
            waiting_.push_back(index);
    };
    // The current page is queued first, so its rows come before those of the neighbours.
    wait(pageIndex_);
    if (cachePageEnable) {
        wait(pageIndex_ + 1);
        wait(pageIndex_ - 1);
    }
    auto& timer = GlobalTimer::instance();
    // A build still under way is dropped, so only one timer works on the queue.
    timer.removeCallback(building_);
    building_ = timer.addCallback({this, &ListPanel::addItem}, 1000.0 / 60);
}

// Some rows a frame, also those outside the window: the list takes no taps until they are made too.
void ListPanel::addItem() {
    constexpr int rowsAFrame = 8;
    const auto kept = weak_from_this().lock();  // whoever waits for the list may drop it
    // Counts indices taken from the queue, so skipped ones use up the frame's share too.
    for (int made = 0; made < rowsAFrame && !waiting_.empty(); ++made) {
        const int index = waiting_.front();
        waiting_.pop_front();
        // Records may have gone since the index was queued.
        if (index >= std::min(int(items_.size()), totalItemLength())) continue;
        auto& item = items_[std::size_t(index)];
        // Rows made by createAtOnce or kept from the last page are used as they are.
        if (!item) item = createItem(index);
        if (item->parent() == this) continue;
        const stage::Point place = placeOf(index);
        item->setPosition(place.x, place.y);
        // A row outside the window is made but not attached; setPosition attaches it when it
        // scrolls into view.
        if (showAll || isInDisplayArea(place.y, y())) addChild(item);
    }
    stage::World::current().get<stage::AwaitedPictures>().await(0);  // the stage looks again in this frame
    if (waiting_.empty()) addItemFinish();
}

bool ListPanel::lacksVisibleRows() const {
    const auto [begin, end] = page(pageIndex_);
    const int known = std::min(end, int(items_.size()));
    // Only queued rows of the current page count; those of the neighbours are never waited for.
    return std::ranges::any_of(waiting_, [&, first = begin](int index) {
        if (index < first || index >= known || !isInDisplayArea(placeOf(index).y, y())) return false;
        const auto& item = items_[std::size_t(index)];
        return !item || item->parent() != this;
    });
}

// A screen that comes up whole needs its rows as it needs its pictures. The wait goes on only while rows
// come: a list whose building has failed must not hold the screen back.
void ListPanel::draw(stage::Painter&, const stage::Matrix&) {
    auto& awaited = stage::World::current().get<stage::AwaitedPictures>();
    if (!awaited.any() || !lacksVisibleRows()) return;
    // Compares the queue with its length at the last such draw: 40 then 32 renews the wait, 32
    // then 32 doesn't.
    if (std::exchange(awaitedRows_, waiting_.size()) != waiting_.size()) awaited.await();
    awaited.isMissing();
}

void ListPanel::addItemFinish() {
    Utility::debug(*this, "addItemFinish");
    GlobalTimer::instance().removeCallback(building_);
    const auto [begin, end] = page(pageIndex_);
    for (int index = begin; index < std::min(end, int(items_.size())); ++index) {
        const auto& item = items_[std::size_t(index)];
        if (!item) continue;
        item->setCached(true);
        // Only the current page takes presses. Rows of a neighbour get their listener when the
        // player turns to it, since that build ends here too.
        item->listen(stage::on::press, this, &ListPanel::pressed);
    }
    ListPanelEvent finished(ListPanelEvent::ANIMATION_FINISHED);
    raise(finished);
}

// ---------------------------------------------------------------- choosing a row

void ListPanel::pressed(stage::Event& event) {
    const auto item = std::dynamic_pointer_cast<ListItem>(event.current->shared_from_this());
    moveOutsideListPanel();  // another finger may hold a row
    // Set even for a disabled row, which then gets no release listeners and no highlight.
    curHighlightItem_ = item;
    if (item->disable()) return;
    item->listen(stage::on::release, this, &ListPanel::clickUpListPanel);
    item->listen(stage::on::releaseOutside, this, &ListPanel::moveOutsideListPanel);
    if (highlight_ == Highlight::whilePressed) item->setBgIsHighlight(true);
}

void ListPanel::clickUpListPanel(stage::Event& event) {
    // Decided before moveOutsideListPanel clears curHighlightItem_. The row is asked again, as it
    // may have been disabled while the finger was down.
    const bool isChosen = childrenTakeTaps() && curHighlightItem_ && !curHighlightItem_->disable();
    const auto item = std::dynamic_pointer_cast<ListItem>(event.current->shared_from_this());
    moveOutsideListPanel();
    if (isChosen) invokeCallback(ListItemEvent(EVENT_ITEM_CLICKED, item));
}

void ListPanel::moveOutsideListPanel() {
    // With no row held this does nothing, so it may be called at any time.
    if (curHighlightItem_ && highlight_ == Highlight::whilePressed)
        curHighlightItem_->setBgIsHighlight(false);
    curHighlightItem_ = nullptr;
}

}  // namespace talvek
