#include "talvek/ui/share/multiple_select_list_panel.h"

#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(MultipleSelectListPanel)

MultipleSelectListPanel::MultipleSelectListPanel(Buttons buttons)
    : DisplayBase("MultipleSelectListPanel"), title_(find<SelectListTitle>("list_title")) {
    const bool ownTitleButtons = buttons == Buttons::confirmAndBack;
    title_->setShowConfirmBtn(ownTitleButtons);
    if (ownTitleButtons) {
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
    title_->setConfirmBtnIsEnabled(data_.size() > 0);
}

void MultipleSelectListPanel::show() {
    if (!dispClazz_) {
        Utility::debug(*this, "There is nothing to list.");
        return;
    }
    listPanel_ = stage::make<ListPanel>(data_, *dispClazz_, panel_);
    scrollPanel_ =
        stage::make<ScrollPanel>(listPanel_, stage::make<UIScrollBar>(), width_, height_ - TOP_MENU_HEIGHT);
    scrollPanel_->setY(TOP_MENU_HEIGHT);
    listPanel_->addCallback(ListPanel::EVENT_ITEM_CLICKED,
                            {this, &MultipleSelectListPanel::onSelectSingItem});
    DisplayUtil::replaceContent(child("list_mc"), scrollPanel_);
    listPanel_->showList();
    showHallGuest(child("guest"), title_->titleText(), TOP_MENU_HEIGHT + listPanel_->currentHeight(),
                  height_);
}

void MultipleSelectListPanel::hide() {
    child("list_mc").removeChildren();
    title_->clearTexts();
    if (scrollPanel_) scrollPanel_->destroy();
    scrollPanel_.reset();
    listPanel_.reset();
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
void MultipleSelectListPanel::setTitleText(std::string_view text) {
    title_->setTitleText(text);
}
void MultipleSelectListPanel::setPic(stage::NodePointer pic) {
    title_->setPic(std::move(pic));
}
ShareText& MultipleSelectListPanel::txt01() const {
    return title_->txt01();
}
ShareText& MultipleSelectListPanel::txt02() const {
    return title_->txt02();
}
ShareText& MultipleSelectListPanel::txt03() const {
    return title_->txt03();
}
void MultipleSelectListPanel::setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn) {
    title_->setAutoBtn(btn);
}

}  // namespace talvek
