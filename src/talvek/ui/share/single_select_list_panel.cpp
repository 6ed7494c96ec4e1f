/*
 * Builds a list of pages under a title bar and passes its events on to the owner's callbacks.
 * Settings come first, then show: the first call that has records builds the list and connects it,
 * later ones hand over the records and draw again. Taps come back through picked, page changes
 * through pageChanged. Changes to single records go by an index that last looks up.
 */
#include "talvek/ui/share/single_select_list_panel.h"

#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(SingleSelectListPanel)

SingleSelectListPanel::SingleSelectListPanel(Buttons buttons)
    : SelectListPanel("SingleSelectListPanel", "hero_list_title") {
    title_->registerBackCallback({this, &SingleSelectListPanel::back});
    if (buttons == Buttons::own) {
        title_->setShowConfirmBtn(false);
        title_->setShowBackBtn(false);
    }
}

void SingleSelectListPanel::back() {
    if (!backCallback_) Utility::debug(*this, "Nobody waits for the back button.");
    backCallback_();
}

void SingleSelectListPanel::show() {
    if (scrollPanel_) {
        listPanel_->setItemData(settings_.data);
        listPanel_->showList();
        return;
    }
    // Leaves without a list, so that a later call with records can still build one. Until then
    // only the hall below the title is filled.
    if (!settings_.dispClazz || settings_.data.size() == 0) {
        Utility::debug(*this, "There is nothing to list.");
        return showInHall({});
    }
    auto list = stage::make<ListPanel>(
        settings_.data, *settings_.dispClazz, settings_.p, settings_.itemHeightDefault,
        settings_.isHighlight ? ListPanel::Highlight::whilePressed : ListPanel::Highlight::none);
    list->setSize(settings_.width, settings_.height);
    list->displayerModel = displayerModel_;
    // The rows get what the title leaves: with the default settings 960 - 137 = 823.
    putList(std::move(list), settings_.width, settings_.height - settings_.topMenuHeight,
            settings_.topMenuHeight,
            {.amountPerPage = settings_.amountPerPage,
             .isShowPageNumber = settings_.isShowPageNumber,
             .bgOptimize = listpanelBgAutoOptimize});
    // With automatic, the list keeps the value it came with.
    if (cachePageEnable != CachePages::automatic)
        listPanel_->cachePageEnable = cachePageEnable == CachePages::on;
    listPanel_->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &SingleSelectListPanel::picked});
    listPanel_->listen(ListPanelEvent::PAGE_INDEX_CHANGE, this, &SingleSelectListPanel::pageChanged);
    // Set ahead of showList, so that the first drawing is already the page asked for.
    listPanel_->setPageIndex(pageIndex_);
    listPanel_->showList();
    showInHall({});
}

void SingleSelectListPanel::showInHall(const std::vector<stage::NodePointer>& cards) {
    // A page of one large thing has no room to spare, whatever its rows say.
    if (listPanel_ && settings_.amountPerPage == 1) return;
    // With a title of 137 and rows 300 high, the free room begins at 437; without a list it begins
    // right below the title.
    const double rowsEnd = settings_.topMenuHeight + (listPanel_ ? listPanel_->currentHeight() : 0);
    auto &guests = child("guest"), &front = child("cards");
    showHallGuest(guests, title_->titleText(), rowsEnd, settings_.height);
    front.removeChildren();
    showHallCards(front, cards, rowsEnd, settings_.height);
    // What was really put in decides, not what was asked for: the guests leave only if front has a
    // card.
    if (!front.children().empty()) guests.removeChildren();
}

void SingleSelectListPanel::pick(int index) {
    const auto& row = lookUp(listPanel_->itemList(), index);
    // A row without a parent is not on show and can't be tapped.
    if (!row || !row->parent()) return;
    const stage::Rect area = row->bounds();
    const stage::Point middle{area.x + area.width / 2, area.y + area.height / 2};
    // Many rows hear their own taps, some also while they are frozen.
    auto* touched = row->touchedAt(middle).target;
    if (!touched) return;
    const auto kept = touched->shared_from_this();  // whoever is told may show another page
    // The middle is in units of the row's parent, so the parent leads it to the stage. Worked out
    // before the first event, as a handler may take the row away.
    const stage::Point onStage = row->parent()->toStage(middle);
    // The events of a real tap, in its order. They bubble, so listeners above the touched node
    // hear them too.
    for (const auto kind : {stage::on::press, stage::on::release, stage::on::tap}) {
        stage::PointerEvent event(kind);
        event.position = onStage;
        kept->raise(event, stage::Node::Bubbles::yes);
    }
}

void SingleSelectListPanel::setRecords(ListRecords data) {
    settings_.data = std::move(data);
    show();
}

void SingleSelectListPanel::picked(ListItemEvent& event) {
    // The owner gets null when the event carries no item.
    confirmCallback_(event.item ? event.item->data() : nullptr);
}

void SingleSelectListPanel::pageChanged(ListPanelEvent& event) {
    changeListPageCallback_(event.pageIndex);
}

void SingleSelectListPanel::hideTitle() {
    title_->removeFromParent();
}

int SingleSelectListPanel::last(const std::function<bool(Record&)>& wanted) const {
    if (!listPanel_) {
        Utility::debug(*this, "There is no list yet.");
        return -1;
    }
    // Goes from the end: with ids 7, 9, 7 a search for 7 gives 2. Empty records are passed over.
    for (int index = listPanel_->totalItemLength() - 1; index >= 0; --index) {
        const auto record = listPanel_->itemData()[index];
        if (record && wanted(*record)) return index;
    }
    return -1;
}

void SingleSelectListPanel::remove(int index) {
    // The check also covers a list not built yet, since last gives -1 then.
    if (index >= 0) listPanel_->removeItemData(listPanel_->itemData()[index]);
}

void SingleSelectListPanel::refreshRow(int index) {
    // Reached only with an index that last has found, so the list exists. The row, if there is
    // one, is filled again from the changed record.
    if (const auto& row = lookUp(listPanel_->itemList(), index)) row->initData(listPanel_->itemData()[index]);
}

void SingleSelectListPanel::setSize(double width, double height) {
    // Kept in the settings, as show builds a new list with it and showInHall measures the free
    // room by it.
    settings_.height = int(height);
    if (scrollPanel_) scrollPanel_->setSize(width, height - settings_.topMenuHeight);
}

}  // namespace talvek
