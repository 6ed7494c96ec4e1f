#pragma once

#include <cstdint>
#include <string>

#include "talvek/core/display/display_event.h"

namespace talvek {

// The player has done something with a piece of equipment, or with a place for one.
struct EquipEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::int32_t equipType = -1;
    std::int32_t equipInSlot = -1;  // of the lineup
    std::string equipId;
    std::int32_t equipPage = 0;
};

}  // namespace talvek
