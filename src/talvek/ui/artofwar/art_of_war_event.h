#pragma once

#include <cstdint>
#include <memory>

#include "talvek/core/display/display_event.h"

namespace talvek {

struct ArtOfWarUiData;

// The player has done something with a war book, or with the place for one.
struct ArtOfWarEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::shared_ptr<ArtOfWarUiData> artOfWarData;
    std::int32_t artOfWarInSlot = -1;  // of the lineup
};

}  // namespace talvek
