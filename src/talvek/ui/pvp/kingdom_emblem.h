#pragma once

#include <cstdint>
#include <string_view>

#include "stage/node.h"

namespace talvek {

// Puts the emblem of one of the four kingdoms into the holder; any other code leaves it empty.
void showKingdomEmblem(stage::Node& holder, std::int32_t alliance, std::string_view art = "kingdom_icon_");

}  // namespace talvek
