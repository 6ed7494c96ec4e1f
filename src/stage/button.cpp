#include "stage/button.h"

namespace stage {

Button::Button(NodePointer up, NodePointer over, NodePointer down, NodePointer hitArea)
    : looks_{std::move(up), std::move(over), std::move(down)}, hitArea_(std::move(hitArea)) {
    setChildrenTakeTaps(false);
    listen(on::press, this, &Button::pressed);
    listen(on::release, this, &Button::released);
    listen(on::enter, this, &Button::entered);
    listen(on::leave, this, &Button::left);
    show(Look::up);
}

void Button::setLook(Look look, NodePointer node) {
    const auto old = std::exchange(looks_[size_t(look)], std::move(node));
    if (old && old->parent() == this) removeChild(*old);
    show(state_);
}

NodePointer Button::look(Look look) const {
    return looks_[size_t(look)];
}

void Button::show(Look look) {
    // It may have been disabled under the finger, which still has to leave it.
    if (!enabled_) look = Look::disabled;
    const bool changes = std::exchange(state_, look) != look;
    // What has no look of its own looks as if nothing happened.
    const auto& wanted = looks_[size_t(look)] ? looks_[size_t(look)] : looks_[size_t(Look::up)];
    for (const auto& node : looks_) {
        if (node && node != wanted && node->parent() == this) removeChild(*node);
    }
    if (wanted && wanted->parent() != this) addChildAt(wanted, 0);
    if (changes) raise(on::change);
}

void Button::setEnabled(bool enabled) {
    if (enabled == enabled_) return;
    enabled_ = enabled;
    show(Look::up);
}

Node::Touched Button::touchedAt(Point inParent) {
    if (!visible()) return {};
    if (!hitArea_) {
        const Touched touched = Node::touchedAt(inParent);
        return enabled_ ? touched : Touched{nullptr, touched.target || touched.unclaimed};
    }
    // The area needs no place in the tree; then it is measured as if it stood in the button.
    const Point own = matrix().inverse()(inParent);
    const bool hit = hitArea_->bounds().contains(own);
    if (!hit) return {};
    return enabled_ && takesTaps() ? Touched{this, false} : Touched{nullptr, true};
}

}  // namespace stage
