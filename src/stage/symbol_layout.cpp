/*
 * Spreads a change of a symbol's size over its pinned nodes. A resize works out how much the
 * symbol grew, then how far each node grows and moves with what it stands in. Only differences are
 * added to a node's position, so offsets it got elsewhere survive.
 */
#include "stage/symbol_layout.h"

#include "stage/clip.h"

namespace stage {

namespace {

// How far a node moves along when what is around it grows.
double shift(const Span& span, double growth) {
    // With 100 more around it, a node pinned to the end moves 100, one in the middle 50, and a
    // stretched one 0, as its start stays.
    return span.stretched() ? 0 : span.end ? growth : span.middle ? growth / 2 : 0;
}

}  // namespace

void SymbolLayout::resize(double width, double height) {
    struct Growth {
        double x, y;
    };
    const Growth whole{width - std::exchange(width_, width), height - std::exchange(height_, height)};
    std::vector<Growth> inside;
    for (auto& pinned : pinned_) {
        const Growth around = pinned.around < 0 ? whole : inside[size_t(pinned.around)];
        const auto &across = pinned.element->across, &down = pinned.element->down;
        const Growth own{across.stretched() ? around.x : 0,
                         around.y * (down.stretched() ? 1 : pinned.element->grow)};
        // Pushed even for a node that is gone, since `around` is an index into this list.
        inside.push_back(own);
        pinned.width += own.x;
        pinned.height += own.y;
        const auto node = pinned.node.lock();
        if (!node) continue;
        if (const auto& inner = pinned.inner) {
            inner->resize(inner->width_ + own.x, inner->height_ + own.y);
        } else if (pinned.element->kind != Element::Kind::holder) {  // what is in a holder follows by itself
            if (own.x != 0) node->setWidth(std::max(0.0, pinned.width));
            if (own.y != 0) node->setHeight(std::max(0.0, pinned.height));
        }
        const Point by{shift(across, around.x), shift(down, around.y) + around.y * pinned.element->sink};
        node->setPosition(node->x() + by.x, node->y() + by.y);
        if (!clipLives_.expired()) clip_->placeMoved(*node, by);
    }
}

}  // namespace stage
