#pragma once

#include "sandbox/player.h"

// What other features ask about a player's purchases. To hear of one, see `Handlers::Gold`.
namespace sandbox {

talvek::SInpourInfo& purchasesOf(const Player& player);
std::int32_t goldBought(const Player& player);  // in all: packs, month cards, legend boxes and gift keys

// For thirty midnights.
bool hasMonthCard(const Player& player);
bool hasLegendBox(const Player& player);

}  // namespace sandbox
