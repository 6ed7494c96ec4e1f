#pragma once

#include "sandbox/player.h"
#include "sandbox/team.h"

namespace sandbox {

// The friends of a player. Their heroes bring more loyalty, and are offered first until he outgrows them.
struct Friendships : talvek::Record {
    std::vector<std::string> playerIds;
    TALVEK_RECORD(Friendships, talvek::Record, "sandbox.Friendships", playerIds)
};

// Tells the player who is on offer at his level now. For a login and for the end of a battle or a sweep: at
// other times he may have the list open, or have chosen somebody who would be missing in the fight.
void renewOutgrownOffers(Player& player);

// Two players have become friends, or friends no longer: tells the first what the second is to him now.
// Whoever is on offer stays, for he may stand in the team already.
void renewOffers(Player player, const Player& other);

// Sets the player's battle positions. Each of his own heroes and one reinforcement get theirs; whoever else
// is named is left out.
void arrangeTeam(Player& player, std::vector<std::string> asked);

// Another lord's leader, who is on offer to the player and stands in one of his battle positions.
struct Reinforcement {
    // `positions` holds uuids, as the client has sent them.
    static std::optional<Reinforcement> find(Player& player, const std::vector<std::string>& positions);

    void join(Team& team) const;
    // The battle is over: the offer ends (the next list may bring it back), and the hero leaves the player's
    // `tacticalSlots`.
    void useUp(Player& player) const;

    Player lender;
    std::int32_t position = 0;
    std::int32_t loyalty = 0;  // for a victory
};

}  // namespace sandbox
