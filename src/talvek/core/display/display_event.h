#pragma once

#include "talvek/core/system/message.h"

namespace talvek {

// What a panel tells its module: the player has tapped, chosen or typed something. Its id is the event's
// name; events that carry more derive from it.
struct DisplayEvent : Message {
    explicit DisplayEvent(std::string name) : Message(std::move(name)) {}
};

}  // namespace talvek
