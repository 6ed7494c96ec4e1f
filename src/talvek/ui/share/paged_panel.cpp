/*
 * Keeps one page for each class and shows one page at a time in a masked column in the middle of
 * the screen. The templates in the header make or find a page, fit gives it the column's size, and
 * putIntoColumn swaps it for the page shown before.
 */
#include "talvek/ui/share/paged_panel.h"

#include <algorithm>

#include "stage/awaited_pictures.h"
#include "stage/image.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"

namespace talvek {

PagedPanel::PagedPanel(std::string_view symbol)
    : DisplayBase(symbol), mask_(stage::make<stage::Box>(PAGE_WIDTH, 960)) {
    child("pages").addChild(mask_);
    child("pages").setMask(mask_);
}

void PagedPanel::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    if (const auto background = find("background")) DisplayUtil::coverWithHall(*background, width, height);
    pageHeight_ = height;
    // A width of 1000 gives side 180 and bleed 80, so the mask is 800 wide from -80. At 720 both
    // are 40, and below 640 the bleed is 0.
    const double side = int((width - PAGE_WIDTH) / 2), bleed = std::clamp(side, 0.0, PAGE_BLEED);
    mask_->setSize(PAGE_WIDTH + 2 * bleed, height);
    mask_->setX(-bleed);
    child("pages").setX(side);
    for (const auto& [kind, kept] : pages_) fit(*kept);
}

void PagedPanel::clearPanel() {
    // shown_ holds its page too, so clearing the map alone would leave that page on the screen.
    putIntoColumn(nullptr);
    pages_.clear();
}

void PagedPanel::keep(std::type_index kind, std::shared_ptr<DisplayBase> made) {
    fit(*made);
    pages_[kind] = std::move(made);
}

void PagedPanel::fit(DisplayBase& page) const {
    page.setSize(PAGE_WIDTH, pageHeight_);
}

void PagedPanel::putIntoColumn(std::shared_ptr<DisplayBase> page) {
    if (page == shown_) return;
    if (shown_) shown_->removeFromParent();
    shown_ = std::move(page);
    if (!shown_) return;
    stage::World::current().get<stage::AwaitedPictures>().await();
    child("pages").addChild(shown_);
}

}  // namespace talvek
