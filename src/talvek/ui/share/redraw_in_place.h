#pragma once

#include <functional>

#include "stage/node.h"

namespace talvek {

// For a screen that shows its lists as if it were opened anew, while the player is looking at it: they stay
// where he has scrolled and leafed to.
//
//     redrawInPlace(*panel, [&] { panel->showBonusList(…); });
void redrawInPlace(const stage::Node& screen, const std::function<void()>& redraw);

}  // namespace talvek
