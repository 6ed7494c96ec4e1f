#include "talvek/ui/clip/clip_page.h"

#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {

void showClipPage(stage::Node& holder, const std::string& file, int width, int height) {
    const auto content = LoaderClip::loaderUrl(file, height);
    if (!content) return;
    auto page = stage::make<DisplayBase>();
    page->addChild(content);
    page->ignoreTaps();
    holder.removeChildren();
    // Guests stand in the middle of a column of 640.
    constexpr double columnWidth = 640;
    const auto guests = stage::make<stage::Node>();
    guests->setX((width - columnWidth) / 2);
    showHallGuest(*guests, file, page->height(), height);
    holder.addChild(guests);
    holder.addChild(stage::make<ScrollPanel>(page, stage::make<UIScrollBar>(), width, height,
                                             ScrollOptions{.amountPerPage = 1, .isShowPageNumber = false}));
}

}  // namespace talvek
