#pragma once

#include <cstdint>
#include <vector>

namespace talvek {

struct BonusUiData;

// The tiers of rewards for an inviter.
struct InviteManager {
    static InviteManager& instance();

    std::vector<BonusUiData> getInviteRewardList() const;
    std::int32_t getInviteRewardCompletedAmount() const;
};

}  // namespace talvek
