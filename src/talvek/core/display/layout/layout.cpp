/*
 * Ties a layout to one panel by making it the receiver of that panel's "resize", and unties it
 * again.
 */
#include "talvek/core/display/layout/layout.h"

#include "talvek/core/display/display_base.h"
#include "talvek/core/util/utility.h"

namespace talvek {

void Layout::init(DisplayBase& ui) {
    ui_ = &ui;
    ui.addCallback(LayoutEvent::RESIZE, this);
}

void Layout::finalize() {
    if (ui_) ui_->removeCallback(LayoutEvent::RESIZE);
    ui_ = nullptr;
}

void Layout::callback(Message&) {
    Utility::debug(*this, "This layout places nothing.");
}

}  // namespace talvek
