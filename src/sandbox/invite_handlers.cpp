/*
 * Links players who invited each other to the game and rewards both sides. A player names an
 * inviter once and is rewarded at once; the inviter then holds the invitee's tag and level in
 * inviteeUsers. Each level up refreshes that entry, and the inviter claims tiers by how many
 * entries qualify.
 */
#include <boost/algorithm/string/case_conv.hpp>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/invite/invite_data.h"
#include "talvek/msg/invite.h"

namespace sandbox {

using namespace talvek;

namespace {

constexpr std::size_t mostInvitees = 50;

void tellInviterOfLevel(Player& invitee) {
    const auto& info = invitee.info();
    // The inviterId is a gamer tag, and is empty until an inviter has been named.
    if (info.inviterId.empty()) return;
    if (const auto inviter = invitee.server().findPlayerByGamerTag(info.inviterId))
        inviter->info().inviteeUsers[info.gamerTag] = info.level;
}

SInviteLoadReponse onLoadInvitees(Player& player, const CInviteLoadRequest&) {
    SInviteLoadReponse answer;
    answer.inviteeUsers = player.info().inviteeUsers;
    return answer;
}

SInviteReceiveRewardsResponse onClaimInviterTier(Player& player,
                                                 const CInviteReceiveRewardsRequest& request) {
    SInviteReceiveRewardsResponse answer;
    answer.dataId = request.dataId;
    auto& received = player.info().inviteReceivedIds;
    // The list may be absent until the first claim, and has to exist before it is searched.
    if (!received) received.emplace();
    const auto tier = InviteManager::instance().readInviteData(request.dataId);
    if (!tier) {
        answer.code = answer.FAIL_DATA_NOT_EXIST;
    } else if (std::ranges::count(*received, tier->id) > 0) {
        answer.code = answer.FAIL_RECEIVED_ALREADY;
    } else if (tier->countQualified(player.info().inviteeUsers) < tier->conditionInviteeAmount) {
        answer.code = answer.FAIL_CONDITION_INTIVEE_AMOUNT;
    } else {
        // The tier is noted as received, which refuses a second claim.
        received->push_back(tier->id);
        answer.rewardInfos = userRewardInfos(player.grant(tier->inviterRewards));
    }
    return answer;
}

SInviteSubmitInviterResponse onNameInviter(Player& player, const CInviteSubmitInviterRequest& request) {
    SInviteSubmitInviterResponse answer;
    auto& info = player.info();
    // The tag is looked up in capitals, so "ab12" finds AB12.
    const auto inviter = player.server().findPlayerByGamerTag(boost::to_upper_copy(request.inviterGamerTag));
    if (!info.inviterId.empty()) {
        answer.code = answer.FAIL_INVITE_ALREADY;
    } else if (!inviter) {
        answer.code = answer.FAIL_INVITER_NOT_EXIST;
    } else if (*inviter == player) {
        // A player can't be both: once A has named B, A is among B's invitees, and B can't name A.
        answer.code = answer.FAIL_INVITE_SELF;
    } else if (info.inviteeUsers.contains(inviter->info().gamerTag)) {
        answer.code = answer.FAIL_INVITE_TOGETHER;
    } else if (inviter->info().inviteeUsers.size() >= mostInvitees) {
        answer.code = answer.FAIL_INVITEE_FULL;
    } else {
        // Has to be set before tellInviterOfLevel, which finds the inviter by it and does nothing
        // while it is empty.
        answer.inviterGamerTag = info.inviterId = inviter->info().gamerTag;
        answer.inviterName = inviter->info().nickname;
        answer.rewardInfos = userRewardInfos(player.grant(InviteManager::instance().inviteeReward));
        tellInviterOfLevel(player);
    }
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Invite, handlers) {
    handlers.on(&onLoadInvitees);
    handlers.on(&onClaimInviterTier);
    handlers.on(&onNameInviter);
    handlers.at(Handlers::Moment::levelUp, &tellInviterOfLevel);
}

}  // namespace sandbox
