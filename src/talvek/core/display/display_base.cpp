/*
 * Joins a panel's symbol, its size, its layout and its named events. A new size first moves the
 * symbol's pinned parts and then reaches the layout as a "resize" event through the same
 * dispatcher that carries the player's events. An event with no receiver on the panel goes to the
 * event root, which the current world holds for its panels together.
 */
#include "talvek/core/display/display_base.h"

#include "stage/image.h"
#include "stage/symbol_layout.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/layout/layout.h"

namespace talvek {
namespace {

struct EventRoot {
    stage::Callback<void(DisplayEvent&)> hear;
};

}  // namespace

DisplayBase::DisplayBase(std::string_view symbol) : Node(std::string(symbol)) {
    if (!symbol.empty()) places_ = stage::World::current().get<stage::Symbols>().fill(*this, symbol);
}

DisplayBase::~DisplayBase() = default;

void DisplayBase::setSize(double width, double height) {
    if (places_) places_->resize(width, height);
    if (!sizeHolder_) {
        sizeHolder_ = stage::make<stage::Box>(0, 0, stage::Colour(), 0);
        sizeHolder_->ignoreTaps();
        addChild(sizeHolder_);
    }
    // Must come before onResize(), because the layout places the panel by the width and height it
    // has by then.
    sizeHolder_->setSize(width, height);
    onResize();
}

void DisplayBase::setLayout(std::unique_ptr<Layout> layout) {
    // The old layout lets go before the new one registers. Both use the name "resize", so a later
    // finalize() would remove the new layout's receiver.
    if (layout_) layout_->finalize();
    layout_ = std::move(layout);
    if (!layout_) return;
    layout_->init(*this);
    listen(stage::on::added, this, &DisplayBase::onResize);
    listen(stage::on::resize, this, &DisplayBase::onResize);
}

void DisplayBase::onResize() {
    if (layout_) invokeCallback(LayoutEvent(LayoutEvent::RESIZE));
}

void DisplayBase::addCallback(const std::string& msgID, ICallback callback) {
    dispatcher_.registerCallback(msgID, std::move(callback));
}

void DisplayBase::invokeCallback(DisplayEvent& event) {
    const auto root = stage::World::current().get<EventRoot>().hear;
    // A receiver on the panel wins, and the root then hears nothing of the event.
    if (root && !hasCallback(event.id())) return root(event);
    dispatcher_.invokeCallback(event);
}

void DisplayBase::raiseOnTap(std::string_view childPath, std::string event) {
    child(childPath).listen(stage::on::tap, {this, "raise", [this, event = std::move(event)](stage::Event&) {
                                                 invokeCallback(DisplayEvent(event));
                                             }});
}

void DisplayBase::setEventRoot(stage::Callback<void(DisplayEvent&)> root) {
    stage::World::current().get<EventRoot>().hear = std::move(root);
}

}  // namespace talvek
