#include "talvek/ui/share/single_select_list_panel.h"

#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(SingleSelectListPanel)

SingleSelectListPanel::SingleSelectListPanel(Buttons buttons)
    : DisplayBase("SingleSelectListPanel"), title_(find<SelectListTitle>("hero_list_title")) {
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
    if (!settings_.dispClazz || settings_.data.size() == 0) {
        Utility::debug(*this, "There is nothing to list.");
        return showGuest(0);
    }
    const int height = settings_.height - settings_.topMenuHeight;
    listPanel_ = stage::make<ListPanel>(
        settings_.data, *settings_.dispClazz, settings_.p, settings_.itemHeightDefault,
        settings_.isHighlight ? ListPanel::Highlight::whilePressed : ListPanel::Highlight::none);
    listPanel_->setSize(settings_.width, settings_.height);
    listPanel_->displayerModel = displayerModel_;
    scrollPanel_ = stage::make<ScrollPanel>(listPanel_, stage::make<UIScrollBar>(), settings_.width, height,
                                            ScrollOptions{.amountPerPage = settings_.amountPerPage,
                                                          .isShowPageNumber = settings_.isShowPageNumber,
                                                          .bgOptimize = listpanelBgAutoOptimize});
    scrollPanel_->setY(settings_.topMenuHeight);
    if (cachePageEnable != CachePages::automatic)
        listPanel_->cachePageEnable = cachePageEnable == CachePages::on;
    listPanel_->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &SingleSelectListPanel::picked});
    listPanel_->listen(ListPanelEvent::PAGE_INDEX_CHANGE, this, &SingleSelectListPanel::pageChanged);
    child("list_mc").addChild(scrollPanel_);
    listPanel_->setPageIndex(pageIndex_);
    listPanel_->showList();
    // A page of one large thing has no room to spare, whatever its rows say.
    const bool hasLargePages = settings_.amountPerPage == 1;
    if (!hasLargePages) showGuest(listPanel_->currentHeight());
}

void SingleSelectListPanel::showGuest(double rowsHeight) {
    showHallGuest(child("guest"), title_->titleText(), settings_.topMenuHeight + rowsHeight,
                  settings_.height);
}

void SingleSelectListPanel::setRecords(ListRecords data) {
    settings_.data = std::move(data);
    show();
}

void SingleSelectListPanel::hide() {
    child("list_mc").removeChildren();
    title_->clearTexts();
    if (scrollPanel_) scrollPanel_->destroy();
    scrollPanel_.reset();
    listPanel_.reset();
}

void SingleSelectListPanel::picked(ListItemEvent& event) {
    confirmCallback_(event.item ? event.item->data() : nullptr);
}

void SingleSelectListPanel::pageChanged(ListPanelEvent& event) {
    changeListPageCallback_(event.pageIndex);
}

void SingleSelectListPanel::setTitleText(std::string_view text) {
    title_->setTitleText(text);
}
void SingleSelectListPanel::setPic(stage::NodePointer pic) {
    title_->setPic(std::move(pic));
}
ShareText& SingleSelectListPanel::txt01() const {
    return title_->txt01();
}
ShareText& SingleSelectListPanel::txt02() const {
    return title_->txt02();
}
ShareText& SingleSelectListPanel::txt03() const {
    return title_->txt03();
}
void SingleSelectListPanel::setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn) {
    title_->setAutoBtn(btn);
}
void SingleSelectListPanel::hideTitle() {
    title_->removeFromParent();
}

int SingleSelectListPanel::last(const std::function<bool(Record&)>& wanted, Among among) const {
    if (!listPanel_) {
        Utility::debug(*this, "There is no list yet.");
        return -1;
    }
    for (int index = listPanel_->totalItemLength() - 1; index >= 0; --index) {
        if (among == Among::madeRows && !listPanel_->itemList()[std::size_t(index)]) continue;
        const auto record = listPanel_->itemData()[index];
        if (record && wanted(*record)) return index;
    }
    return -1;
}

void SingleSelectListPanel::remove(int index) {
    if (index >= 0) listPanel_->removeItemData(listPanel_->itemData()[index]);
}

void SingleSelectListPanel::refresh(int index, const std::shared_ptr<Record>& data) {
    if (index >= 0) listPanel_->itemList()[std::size_t(index)]->initData(data);
}

void SingleSelectListPanel::setSize(double width, double height) {
    settings_.height = int(height);
    if (scrollPanel_) scrollPanel_->setSize(width, height - settings_.topMenuHeight);
}

}  // namespace talvek
