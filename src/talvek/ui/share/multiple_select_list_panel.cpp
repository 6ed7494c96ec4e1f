/*
 * Joins a title bar and a list below it, and passes taps on rows and on the title's buttons to
 * callbacks of the screen. The order is initData, which only stores what to list, then show, which
 * builds the list from it. The panel itself keeps no record of which rows are picked.
 */
#include "talvek/ui/share/multiple_select_list_panel.h"

#include "talvek/core/util/utility.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(MultipleSelectListPanel)

MultipleSelectListPanel::MultipleSelectListPanel(Buttons buttons)
    : SelectListPanel("MultipleSelectListPanel", "list_title") {
    const bool ownTitleButtons = buttons == Buttons::confirmAndBack;
    title_->setShowConfirmBtn(ownTitleButtons);
    if (ownTitleButtons) {
        // Confirming stays impossible until initData brings at least one record.
        title_->setConfirmBtnIsEnabled(false);
    } else {
        title_->setShowBackBtn(false);
    }
}

void MultipleSelectListPanel::initData(ListRecords data, const RowClass& dispClazz, int width, int height,
                                       DisplayBase* p) {
    data_ = std::move(data);
    dispClazz_ = &dispClazz;
    width_ = width;
    height_ = height;
    panel_ = p;
    // This depends on the number of records, not of picks, so the button also works while no row
    // is picked.
    title_->setConfirmBtnIsEnabled(data_.size() > 0);
}

void MultipleSelectListPanel::show() {
    // The row class is null until initData has run, so an early call only leaves a debug message.
    if (!dispClazz_) {
        Utility::debug(*this, "There is nothing to list.");
        return;
    }
    // The title bar takes the first 132 of the height: with 960 in all, 828 are left for the rows.
    putList(stage::make<ListPanel>(data_, *dispClazz_, panel_), width_, height_ - TOP_MENU_HEIGHT,
            TOP_MENU_HEIGHT);
    listPanel_->addCallback(ListPanel::EVENT_ITEM_CLICKED,
                            {this, &MultipleSelectListPanel::onSelectSingItem});
    listPanel_->showList();
    showGuest(listPanel_->currentHeight(), TOP_MENU_HEIGHT, height_);
}

void MultipleSelectListPanel::onSelectSingItem(ListItemEvent& event) {
    if (event.item) selectItemCallback_(*event.item);
}

void MultipleSelectListPanel::registerBackCallback(stage::Callback<void()> callback) {
    title_->registerBackCallback(std::move(callback));
}
void MultipleSelectListPanel::registerConfirmCallback(stage::Callback<void()> callback) {
    title_->registerConfirmCallback(std::move(callback));
}

}  // namespace talvek
