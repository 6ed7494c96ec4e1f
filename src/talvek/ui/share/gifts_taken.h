#pragma once

#include "stage/node.h"

namespace talvek {

// What the player has just taken rises in a light and is gone: the gifts of a letter or of a login day, which
// no dialog tells of. The gifts leave their place for the layer above it.
void showGiftsTaken(const stage::NodePointer& gifts, stage::Node& layer);

}  // namespace talvek
