/*
 * Holds a title bar and a scrolling list together for panels that derive from it. A derived panel
 * hands its list to putList, which wraps it in a scroll panel below the title, and may call
 * showGuest for the space under the rows. Texts, picture and buttons are passed on to the title.
 */
#include "talvek/ui/share/select_list_panel.h"

#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {

SelectListPanel::SelectListPanel(std::string_view symbol, std::string_view title)
    : DisplayBase(symbol), title_(find<SelectListTitle>(title)) {}

void SelectListPanel::putList(std::shared_ptr<ListPanel> list, int width, int height, int titleHeight,
                              const ScrollOptions& options) {
    // The member is used from here on, since the parameter is empty after the move.
    listPanel_ = std::move(list);
    scrollPanel_ = stage::make<ScrollPanel>(listPanel_, stage::make<UIScrollBar>(), width, height, options);
    scrollPanel_->setY(titleHeight);
    auto& holder = child("list_mc");
    holder.removeChildren();
    holder.addChild(scrollPanel_);
}

void SelectListPanel::showGuest(double rowsHeight, int titleHeight, int height) {
    // The title's text is read at this moment, so it has to be set before.
    showHallGuest(child("guest"), title_->titleText(), titleHeight + rowsHeight, height);
}

void SelectListPanel::hide() {
    child("list_mc").removeChildren();
    title_->clearTexts();
    // There is no scroll panel before the first putList or after an earlier hide, and destroy
    // comes through here too, so this must bear being repeated.
    if (scrollPanel_) scrollPanel_->destroy();
    scrollPanel_.reset();
    listPanel_.reset();
}

void SelectListPanel::setTitleText(std::string_view text) {
    title_->setTitleText(text);
}
void SelectListPanel::setPic(stage::NodePointer pic) {
    title_->setPic(std::move(pic));
}
ShareText& SelectListPanel::txt01() const {
    return title_->txt01();
}
ShareText& SelectListPanel::txt02() const {
    return title_->txt02();
}
ShareText& SelectListPanel::txt03() const {
    return title_->txt03();
}
void SelectListPanel::setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn) {
    title_->setAutoBtn(btn);
}

}  // namespace talvek
