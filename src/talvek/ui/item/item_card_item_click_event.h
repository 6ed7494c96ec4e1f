#pragma once

#include "talvek/core/display/display_event.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// The player has tapped the card of an item, to see it or to use it.
struct ItemCardItemClickEvent : DisplayEvent {
    ItemCardItemClickEvent(std::string name, ShareCardData data)
        : DisplayEvent(std::move(name)), data(std::move(data)) {}

    ShareCardData data;
};

}  // namespace talvek
