#pragma once

#include <cstdint>

#include "talvek/core/display/display_event.h"

namespace talvek {

// A slot of the lineup, or the card in it, has been tapped.
struct HeroSlotEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::int32_t pos = 0;
};

// A card has been dragged from one slot of the lineup to another.
struct HeroExchangeEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::int32_t pos = 0;
    std::int32_t targetPos = 0;
};

}  // namespace talvek
