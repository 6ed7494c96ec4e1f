#pragma once

#include "stage/node.h"

namespace talvek {

// What the player has just taken, where no dialog tells of it: the gifts of a letter or of a login day, which
// are a RewardSheet. A light shines behind them in the layer above.

// They rise into that layer and are gone.
void showGiftsTaken(const stage::NodePointer& gifts, stage::Node& layer);
// They stay where they are, ticked off.
void markGiftsTaken(stage::Node& gifts, stage::Node& layer);

}  // namespace talvek
