/*
 * Places a panel within its parent whenever the panel's "resize" arrives. The type text picks an
 * anchor, and the anchor says how the space left over by the panel is shared between its two
 * sides. Nothing is remembered between calls, so each one measures parent and panel afresh.
 */
#include "talvek/core/display/layout/bordered_layout.h"

#include <algorithm>
#include <iterator>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/display/display_base.h"
#include "talvek/core/util/utility.h"

namespace talvek {

namespace {

// The share of the free space that lies to the left of the panel, and above it.
struct Anchor {
    std::string_view type;
    double left, above;
};

constexpr Anchor anchors[] = {
    {BorderedLayout::TOP_LEFT, 0, 0},     {BorderedLayout::TOP_CENTERED, 0.5, 0},
    {BorderedLayout::TOP_RIGHT, 1, 0},    {BorderedLayout::MIDDLE_LEFT, 0, 0.5},
    {BorderedLayout::CENTERED, 0.5, 0.5}, {BorderedLayout::MIDDLE_RIGHT, 1, 0.5},
    {BorderedLayout::BOTTOM_LEFT, 0, 1},  {BorderedLayout::BOTTOM_CENTERED, 0.5, 1},
    {BorderedLayout::BOTTOM_RIGHT, 1, 1},
};

// For the stage's root and its direct children the stage's own size counts, not the size these
// nodes report.
stage::Point sizeOf(const stage::Node& parent) {
    auto& stage = stage::World::current().get<stage::Stage>();
    const bool isStage = &parent == &stage.root() || parent.parent() == &stage.root();
    return isStage ? stage::Point{stage.width(), stage.height()}
                   : stage::Point{parent.width(), parent.height()};
}

}  // namespace

void BorderedLayout::callback(Message& message) {
    if (message.id() != LayoutEvent::RESIZE) {
        Utility::debug(*this, "This event is not handled: " + message.id());
        return;
    }
    // ui_ is null once the layout is finalized, and a panel without a parent has nothing to be
    // placed in.
    if (!ui_ || !ui_->parent() || type_.empty()) return;
    const auto* anchor = std::find_if(std::begin(anchors), std::end(anchors),
                                      [this](const Anchor& known) { return known.type == type_; });
    if (anchor == std::end(anchors)) {
        Utility::debug(*this, "unknown type: " + type_);
        return;
    }
    const stage::Point around = sizeOf(*ui_->parent());
    // A centred panel 200 wide in a parent 640 wide gets x = (640 - 200) * 0.5 = 220. One 800 wide
    // gets -80 and so sticks out equally on both sides.
    ui_->setPosition((around.x - ui_->width()) * anchor->left, (around.y - ui_->height()) * anchor->above);
}

}  // namespace talvek
