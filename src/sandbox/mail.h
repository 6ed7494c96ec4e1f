#pragma once

#include "sandbox/player.h"

namespace talvek {
struct RankingListRewardData;
}

namespace sandbox {

// Puts a letter into the mailbox of any player, here or away. The text may have markup.
//
//     sendMail(player, "Arena", "You have come <b>third</b>.", {money(5000), *design.reward});
void sendMail(const Player& player, const std::string& title, const std::string& text,
              const std::vector<talvek::RewardData>& attachments = {});

// The rewards of a list in the design data.
std::vector<talvek::RewardData> attachmentsOf(const std::vector<std::shared_ptr<talvek::RewardData>>& lines);

// A letter with what a ranking pays for that rank at the end of a day or a week, if anything.
void mailRankRewards(const Player& player, const std::string& title, std::int32_t rank,
                     const std::vector<std::shared_ptr<talvek::RankingListRewardData>>& ranges,
                     const std::string& period = "day");

}  // namespace sandbox
