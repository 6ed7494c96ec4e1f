#pragma once

#include "sandbox/player.h"

namespace sandbox {

// Puts a letter into the mailbox of any player, here or away. The text may have markup.
//
//     sendMail(player, "Arena", "You have come <b>third</b>.", {money(5000), *design.reward});
void sendMail(const Player& player, const std::string& title, const std::string& text,
              const std::vector<talvek::RewardData>& attachments = {});

}  // namespace sandbox
