#pragma once

#include <array>

namespace talvek {

struct UserData;

// What a player may do so often a day begins anew at an hour of the design data, and not all of it at the
// same one. Client and practice server both ask here, so that they agree.
enum class Daily {
    game,      // the campaign's tries, and all that has no hour of its own
    office,    // patrols and the salary
    energy,    // buying energy
    vipShop,   // buying there
    sweeps,    // free ones
    midnight,  // the mystery shop, the temple, daily bonuses, holidays, and what friends do for each other
};
inline constexpr std::array allDailies{Daily::game,    Daily::office, Daily::energy,
                                       Daily::vipShop, Daily::sweeps, Daily::midnight};

// `rules` are the player's own; some of the hours stand there.
int hourOf(Daily part, const UserData* rules);

}  // namespace talvek
