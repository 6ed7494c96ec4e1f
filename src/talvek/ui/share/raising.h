#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// A callback that raises this event from the page, such as for the back button of its list.
template <class Event>
stage::Callback<void()> raising(DisplayBase& page, Event event) {
    return {&page, "raise", [&page, event] { page.invokeCallback(Event(event)); }};
}

}  // namespace talvek
