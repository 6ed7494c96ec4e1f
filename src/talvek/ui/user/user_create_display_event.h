#pragma once

#include "talvek/core/display/display_event.h"

namespace talvek {

// What a new player has chosen so far. The kingdom is one of Constant's alliances.
struct UserCreateDisplayEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::string name;
    std::int32_t alliance = 0;
};

}  // namespace talvek
