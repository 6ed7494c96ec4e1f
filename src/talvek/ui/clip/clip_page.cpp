#include "talvek/ui/clip/clip_page.h"

#include <algorithm>

#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {

void showClipPage(stage::Node& holder, const std::string& file, int width, int height) {
    constexpr int air = 8;  // a page as high as its sheet would get a scroll bar
    const auto content = LoaderClip::loaderUrl(file, height - air);
    if (!content) return;
    auto page = stage::make<DisplayBase>();
    page->addChild(content);
    page->ignoreTaps();
    holder.removeChildren();
    // Guests stand in the middle of a column of 640.
    constexpr double columnWidth = 640;
    const auto guests = stage::make<stage::Node>();
    guests->setX((width - columnWidth) / 2);
    // They stand behind the lower edge of the sheet's frame, which lies that far below each page.
    constexpr double frameBelow = 9;
    showHallGuest(*guests, file, page->height(), height + frameBelow, GuestsAt::sheet);
    holder.addChild(guests);
    // A page that is a little shorter than its sheet stands in the middle of it.
    const double spare = guests->children().empty() ? std::max(height - page->height(), 0.0) : 0;
    const auto scroll =
        stage::make<ScrollPanel>(page, stage::make<UIScrollBar>(), width, height,
                                 ScrollOptions{.amountPerPage = 1, .isShowPageNumber = false});
    scroll->setY(int(spare / 2));
    holder.addChild(scroll);
}

}  // namespace talvek
