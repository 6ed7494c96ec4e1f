/*
 * Sends the player's two invitation requests, claiming a tier and naming the inviter, and books
 * the rewards that the answers bring. Both answers take the same path: a refusal is told from its
 * table and ends the handler, while a success is credited by creditInviteRewards, noted on the
 * User and followed by the invitations' tab and a dialog with the result. The reward lines come
 * from the design data of InviteManager; the server's message supplies amounts and uuids for them.
 */
#include "talvek/invite/invite_module.h"

#include "stage/clock.h"
#include "stage/text_markup.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/invite/invite_data.h"
#include "talvek/msg/invite.h"
#include "talvek/ui/invitation/panel_enter_invitation.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

using Claim = SInviteReceiveRewardsResponse;
using Submit = SInviteSubmitInviterResponse;

const StatusTable claimRefusals(
    StringTable::INTIVE_MSG_TITLE,
    {
        {Claim::FAIL_RECEIVED_ALREADY, StringTable::INTIVE_ERROR_RECEIVED_ALREADY},
        {Claim::FAIL_DATA_NOT_EXIST, StringTable::INTIVE_ERROR_DATA_NOT_EXIST},
        {Claim::FAIL_CONDITION_INTIVEE_AMOUNT, StringTable::INTIVE_ERROR_CONDITION_INTIVEE_AMOUNT},
    });

const StatusTable submitRefusals(
    StringTable::INTIVE_MSG_TITLE,
    {
        {Submit::FAIL_INVITE_ALREADY, StringTable::INTIVE_ERROR_INVITE_ALREADY},
        {Submit::FAIL_INVITE_SELF, StringTable::INTIVE_ERROR_INVITE_SELF},
        {Submit::FAIL_INVITER_NOT_EXIST, StringTable::INTIVE_ERROR_INVITER_NOT_EXIST},
        {Submit::FAIL_INVITEE_FULL, StringTable::INTIVE_ERROR_INVITEE_FULL},
        {Submit::FAIL_INVITE_TOGETHER, StringTable::INTIVE_ERROR_INVITE_TOGETHER},
    });

// Each info belongs to the line in the same place, and counts once for each of its uuids. Returns the lines'
// cards.
std::vector<ShareCardData> creditInviteRewards(const std::vector<std::shared_ptr<RewardData>>& lines,
                                               const std::vector<std::shared_ptr<SUserRewardInfo>>& infos) {
    std::vector<ShareCardData> cards;
    // Stops at the shorter list: with three lines and two infos, the third line is neither
    // credited nor shown.
    for (std::size_t index = 0; index < std::min(lines.size(), infos.size()); ++index) {
        const auto& line = lines[index];
        const auto& info = infos[index];
        // An amount of 0 or less is skipped, except for types that come as cards, where the uuids
        // alone are enough. A skipped pair doesn't shift the ones after it, since both lists share
        // the index.
        if (!line || !info || (info->amount <= 0 && !Constant::comesAsCards(line->type))) continue;
        for (const std::string& uuid : info->uuidlist)
            User::instance().addRewardData(*line, info->amount, uuid, info.get());
        // One card for each line, however many uuids were credited for it.
        cards.push_back(line->readShareCardData(info->amount));
    }
    return cards;
}

constexpr Popup<PanelEnterInvitation> codeEntry(UiConstant::PANEL_ENTER_INVITATION);

}  // namespace

TALVEK_MODULE(InviteModule)

InviteModule::InviteModule() {
    using Self = InviteModule;
    using Panel = PanelEnterInvitation;
    addCallback(Panel::EVENT_PANEL_ENTER_INVITATION_BACK_CLICK, &Self::onEnterInvitationBackClick);
    addCallback(Panel::EVENT_PANEL_ENTER_INVITATION_CONFIRM_CLICK, &Self::onEnterInvitationConfrimClick);
    addCallback(MessageType::S_INVITE_LOAD_RESPONSE, &Self::onInviteLoadReponse);
    addCallback(MessageType::S_INVITE_RECEIVE_REWARD_RESPONSE, &Self::onInviteReceiveRewardReponse);
    addCallback(MessageType::S_INVITE_SUBMIT_INVITER_RESPONSE, &Self::onInviteSubmitInviterReponse);
}

// ---------------------------------------------------------------- the inviter's tiers

void InviteModule::loadInviteRequest() {
    CInviteLoadRequest request;
    GameMain::instance().link().sendMsg(request);
}

void InviteModule::onInviteLoadReponse(const SInviteLoadReponse& answer) {
    // Replaces the whole map, so an invitee whom the answer doesn't name is gone. Nothing is
    // redrawn here.
    User::instance().inviteeUsers = answer.inviteeUsers;
}

// No overlay guards this request, so the second tap of a double tap is dropped here. A lost answer is never
// noticed, which is why the tier takes taps again after a moment.
void InviteModule::receiveRewardRequest(const std::string& dataId) {
    constexpr double patience = 3000;
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // Only the latest tier is remembered, so a tap on another tier goes through at once. For a
    // claim sent at 10000, a second tap at 12999 is dropped and one at 13000 is sent again.
    if (dataId == claimedTier_ && now < claimedAt_ + patience) return;
    claimedTier_ = dataId;
    claimedAt_ = now;

    CInviteReceiveRewardsRequest request;
    request.dataId = dataId;
    NetMessageHelper::sendMsg(request);
}

void InviteModule::onInviteReceiveRewardReponse(const SInviteReceiveRewardsResponse& answer) {
    // Cleared for refusals too, before the code is checked, so the tier can be claimed again
    // without waiting for the patience to run out.
    claimedTier_.clear();
    if (answer.code != Claim::SUCCESS) return claimRefusals.tell(answer.code);
    // The answer names the tier, because claimedTier_ may have moved on to another one by now.
    // Without the tier's lines the infos can't be matched to rewards, so nothing is credited or
    // marked as received.
    const auto tier = InviteManager::instance().readInviteData(answer.dataId);
    if (!tier) return Utility::warn(*this, "There is no tier " + answer.dataId);
    // The returned cards aren't needed, as showRewardInfoResult gets the lines and infos itself.
    creditInviteRewards(tier->inviterRewards, answer.rewardInfos);
    // Must precede the opening of the tab: getInviteRewardList leaves out received ids, and a list
    // read earlier would still offer this tier.
    User::instance().inviteReceivedIds.push_back(answer.dataId);
    BonusModule::instance().onInvitationBonusBtnClick();
    GameUtil::showRewardInfoResult(tier->inviterRewards, answer.rewardInfos,
                                   StringTable::inst().getStr(StringTable::INTIVE_MSG_TITLE));
}

// ---------------------------------------------------------------- naming the inviter

void InviteModule::showPanel() {
    std::vector<ShareCardData> cards;
    for (const auto& line : InviteManager::instance().inviteeReward) {
        if (line) cards.push_back(line->readShareCardData());
    }
    codeEntry.panel().setInvitationBonus(cards);
    codeEntry.show();
}

void InviteModule::onEnterInvitationBackClick() {
    if (codeEntry.hide()) codeEntry.drop();
}

// The popup stays in view until the answer's dialog takes its place.
void InviteModule::onEnterInvitationConfrimClick(const InvitationCodeEvent& event) {
    CInviteSubmitInviterRequest request;
    request.inviterGamerTag = event.code;
    NetMessageHelper::sendMsg(request);
    codeEntry.drop();
}

void InviteModule::onInviteSubmitInviterReponse(const SInviteSubmitInviterResponse& answer) {
    if (answer.code != Submit::SUCCESS) return submitRefusals.tell(answer.code);
    User::instance().inviterId = answer.inviterGamerTag;

    const auto& texts = StringTable::inst();
    ConfirmUiData result;
    result.isReward = true;
    result.titleStr = texts.getStr(StringTable::INTIVE_MSG_TITLE);
    // The name is free text inside markup. Unescaped, a "<" in it would be read as the start of a
    // tag; the font tags around it stay outside the escaping.
    result.txt01 = texts.getStr(StringTable::INTIVE_INVITER_IS) + " <font color='#ffff00'>" +
                   stage::escapeMarkup(answer.inviterName + "(" + answer.inviterGamerTag + ")") +
                   "</font>，" + texts.getStr(StringTable::INTIVE_INVITEE_REWARD);
    // This call credits the rewards as well as returning their cards, so it must run just once for
    // each answer.
    result.cardAry = creditInviteRewards(InviteManager::instance().inviteeReward, answer.rewardInfos);
    // A new hero may reach a goal, which leads to the goals' tab; so the invitations' tab comes after it.
    BonusModule::instance().onInvitationBonusBtnClick();
    ConfirmModule::instance().showConfirmPanel(result);
}

}  // namespace talvek
