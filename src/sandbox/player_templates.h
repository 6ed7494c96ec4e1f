#pragma once

#include <memory>
#include <string>

#include "sandbox/account.h"

namespace sandbox {

// A name for a player, a record or a token that nobody else has.
std::string newId();

// What everybody starts with ("sandbox/new_player.json"), under a name and id of its own.
std::shared_ptr<talvek::SUserInfo> newPlayer(const std::string& nickname, std::int32_t alliance);

// Players who are there from the beginning (one file each in "sandbox/players"), with their passwords.
// Throws for a file with a mistake in it.
std::vector<std::shared_ptr<Account>> samplePlayers();

}  // namespace sandbox
