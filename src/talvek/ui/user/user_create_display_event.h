#pragma once

#include <cstdint>

#include "talvek/core/display/display_event.h"

namespace talvek {

// What a new player has chosen so far.
struct UserCreateDisplayEvent : DisplayEvent {
    enum Alliance : std::int32_t { ALLIANCE_WEI = 1, ALLIANCE_SHU = 2, ALLIANCE_WU = 3 };

    using DisplayEvent::DisplayEvent;
    std::string name;
    std::int32_t alliance = 0;
};

}  // namespace talvek
