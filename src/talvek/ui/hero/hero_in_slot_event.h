#pragma once

#include <cstdint>
#include <string>

#include "talvek/core/display/display_event.h"

namespace talvek {

// The player wants something of a slot of the lineup: to fill it, to put this hero there, to empty it.
struct HeroInSlotEvent : DisplayEvent {
    explicit HeroInSlotEvent(std::string name, std::int32_t pos = -1, std::string heroId = {})
        : DisplayEvent(std::move(name)), heroId(std::move(heroId)), pos(pos) {}

    std::string heroId;
    std::int32_t pos;
};

}  // namespace talvek
