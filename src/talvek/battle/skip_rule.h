#pragma once

#include <cstdint>

namespace talvek {

// When the battle scene offers to skip the rest of a wave, and whether the player may.
struct SkipRule {
    int32_t skipAniRound = 0;  // the button shows from this round on
    bool skipAniEnabled = false;
    int32_t skipAniLevel = 1;  // the VIP level that a player who may not skip is told about
    bool isOffered = true;     // beginners don't see the button at all

    // The rule for the player who is logged in, by his level and his VIP level.
    static SkipRule ofPlayer();
};

}  // namespace talvek
