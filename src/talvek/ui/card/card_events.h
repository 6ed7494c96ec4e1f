#pragma once

#include <string>

#include "talvek/core/display/display_event.h"

namespace talvek {

class ListItem;

// The player wants to know more about a card. The screens that show cards raise these, for the cards
// themselves don't listen.
struct CardInfoClickEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::string cardId;
};

// The same for the small card in a row of a list, whose `data` says which one it is.
struct CardSmallClickEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    ListItem* item = nullptr;  // only while the event is told
};

}  // namespace talvek
