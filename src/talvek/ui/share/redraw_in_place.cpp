/*
 * Walks a screen's tree for its list panels before and after a redraw, pairs them by their order
 * there, and carries page and scroll position over from the old to the new.
 */
#include "talvek/ui/share/redraw_in_place.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "talvek/core/display/control/list_panel.h"

namespace talvek {

namespace {

void addLists(const stage::Node& node, std::vector<std::shared_ptr<ListPanel>>& lists) {
    for (const auto& child : node.children()) {
        if (auto list = std::dynamic_pointer_cast<ListPanel>(child)) {
            lists.push_back(std::move(list));
        } else {
            // Goes deeper only below nodes that aren't lists, so a list inside a list isn't
            // counted.
            addLists(*child, lists);
        }
    }
}

std::vector<std::shared_ptr<ListPanel>> listsOf(const stage::Node& screen) {
    std::vector<std::shared_ptr<ListPanel>> lists;
    addLists(screen, lists);
    return lists;
}

}  // namespace

void redrawInPlace(const stage::Node& screen, const std::function<void()>& redraw) {
    // Holding shared pointers keeps lists that the redraw drops alive, as they are read
    // afterwards.
    const auto before = listsOf(screen);
    redraw();
    const auto now = listsOf(screen);
    for (std::size_t index = 0; index < std::min(before.size(), now.size()); ++index) {
        const ListPanel& left = *before[index];
        ListPanel& list = *now[index];
        // Page index 4 becomes 2 when three pages are left, and 0 when there are none.
        const int page = std::clamp(left.pageIndex(), 0, std::max(list.pageAmount() - 1, 0));
        const double y = std::min(left.y(), 0.0);  // not pulled beyond its top
        if (list.pageIndex() == page && list.y() == y) continue;
        list.setPageIndex(page);
        list.setY(y);
        list.showList();  // a shorter list ends where it can
    }
}

}  // namespace talvek
