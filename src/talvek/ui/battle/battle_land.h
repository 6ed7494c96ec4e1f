#pragma once

#include <string>

#include "stage/node.h"

namespace talvek {

// Puts a battlefield of the campaign behind a screen, by night, so that what lies on it can be read. It
// covers the screen from the holder's corner as soon as it is drawn. An empty or unknown place empties the
// holder. Returns whether there is such a battlefield.
bool showBattleLand(stage::Node& holder, const std::string& place, double width, double height);

}  // namespace talvek
