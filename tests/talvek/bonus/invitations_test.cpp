/*
 * Plays the invitation tab: claiming tiers for invited friends and entering a friend's code. The
 * tests read the tiers from InviteManager in list order and compare them before and after a claim
 * or a new invitation. Server answers are also pushed, dropped, held or forged, to show that a
 * claim is sent once, can be repeated when lost, and never leaves the popup stuck.
 */
#include <gmock/gmock.h>

#include "talvek/invite/invite_data.h"
#include "talvek/invite/invite_module.h"
#include "talvek/msg/invite.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct InvitationsTest : tests::GameTest {
    void openTab() { play("tap btnReward\n tap PanelBonus.mouse3\n step 600"); }
    // An empty code leaves the field untouched, so its prompt text is what gets submitted.
    void enterCode(const std::string& code) {
        play("tap BtnEnterInvitationCode\n step 600");
        if (!code.empty()) play("type txt_code " + code);
        play("tap btnConfrim");
    }
    // Joins id and progress in list order, each followed by a blank. The expected texts therefore
    // end in a blank as well.
    static std::string tiers() {
        std::string all;
        for (const auto& row : InviteManager::instance().getInviteRewardList())
            all += row.id + "=" + std::to_string(row.CompleteCondition) + " ";
        return all;
    }
};

TEST_F(InvitationsTest, ReachedTiersComeFirstAndLeaveTheBadgeWhenClaimed) {
    start();
    const auto badge = [&] { return std::stoi(driver().text("PanelHome.RewardTitleText")); };
    const int before = badge();
    // invite1 and invite3 are reached and lead the list. invite2 has the same progress as invite1
    // but isn't reached yet, so progress alone doesn't decide the order.
    EXPECT_EQ(tiers(), "invite1=2 invite3=1 invite2=2 invite4=1 ");
    openTab();
    play("tap BonusItem:\"A seasoned ally\"\n yes\n tap PanelBonus.BtnBack");
    EXPECT_EQ(tiers(), "invite1=2 invite2=2 invite4=1 ");
    EXPECT_EQ(badge(), before - 1);

    for (const auto& [tier, refusal] : {std::pair{"invite3", "has been claimed"},
                                        {"invite2", "Condition disqualified"},
                                        {"none", "Data doesn't exist"}}) {
        // Asks the module directly, since the page no longer lists invite3 and invite2 isn't ready
        // to be claimed.
        InviteModule::instance().receiveRewardRequest(tier);
        play(std::string("dialog ") + refusal + "\n yes");
    }
}

TEST_F(InvitationsTest, AGrantedHeroComesForEachUuidWhateverTheAmount) {
    start();
    openTab();
    SInviteReceiveRewardsResponse answer;
    answer.dataId = "invite4";
    answer.rewardInfos = {std::make_shared<SUserRewardInfo>()};
    // Two uuids and no amount set: the number of heroes has to come from the uuids.
    answer.rewardInfos[0]->uuidlist = {"u1", "u2"};
    push(answer);
    EXPECT_TRUE(user().readHero("u1") && user().readHero("u2"));
    playerMayDiffer();
}

TEST_F(InvitationsTest, ADoubleTapClaimsOnceAndALostClaimCanBeRepeated) {
    start();
    openTab();
    const std::string tap = "tap BonusItem:\"A seasoned ally\"\n";
    // The first claim gets no answer. Once the wait is over, a tap may send it again; the tap 200
    // later, with that answer still held, must not. That makes two requests in all.
    ignoreNext<CInviteReceiveRewardsRequest>();
    play(tap + "step 3100");
    holdAnswers();
    play(tap + "step 200\n" + tap);
    releaseAnswers();
    play("dialog Invitation Function\n yes");
    EXPECT_EQ(requestCount<CInviteReceiveRewardsRequest>(), 2);
}

TEST_F(InvitationsTest, RefusedCodesNameNobody) {
    start();
    openTab();
    enterCode("");
    EXPECT_EQ(lastRequest<CInviteSubmitInviterRequest>().inviterGamerTag, "Input friend's invitation code");
    play("dialog doesn't exist\n yes");
    enterCode("PLAY01");
    play("dialog can't be yourself\n yes");
    enterCode("LORD12");
    play("dialog mutual invitation\n yes");
    // None of the three refusals may leave an inviter behind.
    EXPECT_EQ(user().inviterId, "");
}

TEST_F(InvitationsTest, TheInvitersNameIsNoMarkupAndHeGetsHisTier) {
    account("master").user->nickname = "<b>A&B</b>";
    start();
    openTab();
    // Typed in small letters, while the dialog shows the code in capitals. The tags in the name
    // must appear as plain text.
    enterCode("play03");
    play("dialog <b>A&B</b>(PLAY03)\n yes");
    logInAs("master");
    EXPECT_EQ(user().inviterId, "");
    // One friend has come in, so each tier stands at 1. The inviter himself still has no inviter.
    EXPECT_EQ(tiers(), "invite1=1 invite3=1 invite2=1 invite4=1 ");
}

TEST_F(InvitationsTest, ThePopupCanBeLeftAfterAnAnswerThatMakesNoSense) {
    start();
    openTab();
    SInviteSubmitInviterResponse answer;
    answer.code = -99;
    answerNext<CInviteSubmitInviterRequest>(answer);
    enterCode("PLAY03");
    play("step 600\n tap btnBack\n gone PanelEnterInvitation\n tap PanelBonus.BtnBack\n wait PanelHome");
}

}  // namespace
}  // namespace talvek
