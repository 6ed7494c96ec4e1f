#pragma once

#include "talvek/monster/monster_data.h"

// A player names the one who has invited him, once, and gets a reward. The inviter earns tiers of rewards as
// his invitees gain levels.
namespace talvek {

struct BonusUiData;

// A tier: so many invitees have reached that level.
struct InviterData : DesignData {
    std::string name;
    std::string description;
    int32_t conditionInviteeAmount = 0;
    int32_t conditionInviteeLevel = 0;
    int32_t index = 0;
    std::vector<std::shared_ptr<RewardData>> inviterRewards;  // its row shows the first

    int32_t countQualified(const std::map<std::string, int32_t>& inviteeLevels) const;
    BonusUiData readBonusUiData() const;

    TALVEK_RECORD(InviterData, DesignData, "talvek.invite.InviterData", name, description,
                  conditionInviteeAmount, conditionInviteeLevel, index, inviterRewards)
};

struct InviteSetting : Record {
    std::string intro;  // explains invitations on the friends' screen
    TALVEK_RECORD(InviteSetting, Record, "talvek.invite.InviteSetting", intro)
};

struct InviteManager : DataManager<InviteManager, InviterData> {
    std::vector<std::shared_ptr<RewardData>> inviteeReward;
    std::shared_ptr<InviteSetting> setting;

    std::shared_ptr<const InviterData> readInviteData(std::string_view id) const {
        return readDesignData(id);
    }
    // The tiers that the player hasn't claimed, the reached ones first.
    std::vector<BonusUiData> getInviteRewardList() const;
    int32_t getInviteRewardCompletedAmount() const;

    TALVEK_RECORD(InviteManager, DataManager, "talvek.invite.InviteManager", inviteeReward, setting)
};

}  // namespace talvek
