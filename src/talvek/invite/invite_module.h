#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct InvitationCodeEvent;
struct SInviteLoadReponse;
struct SInviteReceiveRewardsResponse;
struct SInviteSubmitInviterResponse;

// Rewards for friends whom the player has brought to the game, and for naming the one who has brought him.
// The bonus centre shows the tiers and calls this; the server keeps who has invited whom.
class InviteModule : public Module {
  public:
    static InviteModule& instance();
    InviteModule();

    void showPanel();          // asks for the inviter's code
    void loadInviteRequest();  // the invitees' levels, for the next time that the tiers are shown
    void receiveRewardRequest(const std::string& dataId);

  private:
    void onEnterInvitationBackClick();
    void onEnterInvitationConfrimClick(const InvitationCodeEvent& event);
    void onInviteLoadReponse(const SInviteLoadReponse& answer);
    void onInviteReceiveRewardReponse(const SInviteReceiveRewardsResponse& answer);
    void onInviteSubmitInviterReponse(const SInviteSubmitInviterResponse& answer);

    std::string claimedTier_;  // while its answer is awaited
    double claimedAt_ = 0;
};

}  // namespace talvek
