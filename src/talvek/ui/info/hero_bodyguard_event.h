#pragma once

#include <memory>

#include "talvek/core/display/display_event.h"

namespace talvek {

struct EquipUiData;
struct HeroBodyguardUiData;
struct HeroUiData;

// A place for a bodyguard has been tapped.
struct HeroBodyguardEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::shared_ptr<HeroBodyguardUiData> bodyguardData;
    std::shared_ptr<HeroUiData> heroData;  // the master
};

// A bodyguard has been chosen for a place, or a piece of equipment for the one who stands there.
struct HeroBodyguardInSlotEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::shared_ptr<HeroUiData> bodyguardHeroData;
    std::shared_ptr<EquipUiData> bodyguardEquipData;
    std::shared_ptr<HeroUiData> parentHeroData;
};

}  // namespace talvek
