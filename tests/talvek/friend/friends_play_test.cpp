/*
 * Plays the friends screens against a sandbox server: applications, gifts of energy, fights
 * between friends, signatures and the helpers offered for a battle. Scripts tap and wait for
 * texts, an OtherPlayer acts as a second player on the same server, and push, answerNext and
 * ignoreNext take the place of the server's own answers. player() is what the server holds and
 * user() what the client knows, so the two can differ until the next login. What a test changes in
 * player() is set before the start.
 */
#include <SDL_keycode.h>
#include <gmock/gmock.h>

#include "sandbox/reinforcements.h"
#include "stage/stage.h"
#include "talvek/core/data/amf_writer.h"
#include "talvek/core/util/utility.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/friend.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/user/user_data.h"
#include "tests/support/game_test.h"
#include "tests/support/other_player.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

// Fits any request that names the other player by a gamerTag and needs nothing more.
template <class Request>
Request about(std::string gamerTag) {
    Request request;
    request.gamerTag = std::move(gamerTag);
    return request;
}

struct FriendsTest : tests::GameTest {
    // Applies through the module instead of the screen. A lord becomes a friend without a second
    // player who agrees, and the dialog must be gone before the next tap, which it would otherwise
    // cover.
    void befriendLord(const std::string& gamerTag) {
        FriendsModule::instance().addFriendRequest(gamerTag);
        play("dialog successfully sent\n yes\n gone PanelCommonConfirm");
    }
    // Starts the game itself, so a test has to change player() before it calls this.
    void openLord() {
        start();
        befriendLord("lord26");
        play("tap btn_friends\n tap FriendInfoListItem#1");
    }
};

TEST_F(FriendsTest, TwoPlayersBecomeFriendsGiveAndFight) {
    player().energy = 20;
    start();
    tests::OtherPlayer master(*this, "master");
    play(
        "tap btn_friends\n tap BtnAddFriend\n type inputTxtField play03\n tap btnAdd\n expect FriendInfo "
        "Master");
    play("tap btn_add_to_friend\n dialog successfully sent\n yes\n tap ApplyList.btn_back");
    EXPECT_EQ(master.last<SFriendListResponse>()->applys.back()->gamerTag, "PLAY01");
    // The player has only applied so far; the friendship begins when the other side agrees.
    master.send(about<CFriendAgreeApplyRequest>("PLAY01"));
    play("expect FriendInfoListItem Master");
    EXPECT_THAT(account().memory<sandbox::Friendships>().playerIds, ElementsAre(account("master").user->id));

    // Both arrive before the friend's page is opened. The fight's outcome stays hidden there until
    // the energy has been taken.
    master.send(about<CFriendsSendOutEnergy>("PLAY01"));
    master.send(about<CFriendsPkRequest>("PLAY01"));
    // Read before the taps, because the checks below compare gains: 2 energy for the gift taken
    // and 500 money for the one sent.
    const int energy = user().energy(), money = user().money(), points = user().pvpPoint();
    play("tap FriendInfoListItem\n absent pkResultMc\n tap btn_get_energy\n expect pkResultMc Win by chance");
    play("expect send_pk_times 10\n tap btn_send_energy\n expect send_energy_times 19");
    EXPECT_EQ(user().energy(), energy + 2);
    EXPECT_EQ(user().money(), money + 500);
    EXPECT_EQ(master.last<SFriendsReceiveEnergy>()->gamerTag, "PLAY01");

    play(
        "tap btn_friend_pk\n wait GpuFightPanel\n gone GpuFightPanel 240000\n dialog Merit gained: 15\n yes");
    play("expect pkResultMc careless failure\n gone PanelCommonConfirm");
    EXPECT_EQ(user().pvpPoint(), points + 15);
    EXPECT_FALSE(master.last<SFriendsPKNotify>()->pkInfo->bWin);
    EXPECT_FALSE(isEnabled("btn_friend_pk"));
    EXPECT_FALSE(isEnabled("btn_send_energy"));

    // Both buttons were used up above. After these 13 hours they work again, and the fight is told
    // with its age.
    passHours(13);
    play("tap FriendInfo.btn_back\n tap FriendInfoListItem\n expect pkResultMc 13 hours ago");
    play("tap btn_send_energy\n wait moneyGain.gain");
    EXPECT_TRUE(isEnabled("btn_friend_pk"));
}

TEST_F(FriendsTest, AGainRisesToItsEndAlsoWhenTheNextAnswerFillsThePage) {
    player().energy = 20;
    openLord();
    // The second answer fills the page anew while the first gain is still rising, and that gain
    // has to survive it.
    play("tap btn_get_energy\n wait energyGain.gain\n tap btn_send_energy\n wait moneyGain.gain");
    play("expect energyGain +2\n step 2000\n absent moneyGain.gain\n tap FriendInfo.btn_back");
    // Opening the page again must not play a gain that has already run.
    play("tap FriendInfoListItem#1\n step 400\n absent moneyGain.gain");
}

TEST_F(FriendsTest, AGainThatRisesOverAButtonTakesNoTapsOfIt) {
    openLord();
    // After 300 ms the gain is on its way across the other button, which must still receive taps.
    play("tap btn_send_energy\n wait moneyGain.gain\n step 300");
    EXPECT_TRUE(driver().canTap("btn_get_energy"));
}

// Who is founded here begins with the same uuids as any other.
TEST_F(FriendsTest, AFriendsGeneralHasHisOwnStrength) {
    // The friendship is put into the server's memory before the start, so the login already brings
    // this friend.
    account().memory<sandbox::Friendships>().playerIds = {account("new").user->id};
    start();
    const tests::OtherPlayer friend_(*this, "new");
    Hero general;
    general.initByMsgData(*account("new").user->allheros.front());
    // The case needs an own hero with the same id: only then would a lookup by id find the wrong
    // general and show his strength.
    ASSERT_TRUE(user().readHero(general.id));
    play("tap btn_friends\n tap FriendInfoListItem.leader.card\n wait PanelHeroDetail");
    play("expect hp_num " + std::to_string(int(general.hpMax)) + "\n absent artofwar_info");
}

TEST_F(FriendsTest, AFriendWhoLeavesIsShownOffline) {
    start();
    {
        // Lives only to the end of the block; when it is destroyed the friend counts as gone.
        tests::OtherPlayer master(*this, "master");
        FriendsModule::instance().addFriendRequest("PLAY03");
        play("dialog successfully sent\n yes\n tap btn_friends");
        master.send(about<CFriendAgreeApplyRequest>("PLAY01"));
        play("expect FriendInfoListItem Log in before");
    }
    play("expect FriendInfoListItem Offline");
}

TEST_F(FriendsTest, MidnightBringsNothingForAFriendWhoIsAway) {
    start();
    {
        tests::OtherPlayer master(*this, "master");
        FriendsModule::instance().addFriendRequest("PLAY03");
        play("dialog successfully sent\n yes\n tap btn_friends");
        master.send(about<CFriendAgreeApplyRequest>("PLAY01"));
        play("tap FriendInfoListItem\n step 400");
        EXPECT_TRUE(isEnabled("btn_send_energy"));
    }
    // The page has to learn that he is away before midnight comes, or the buttons could be judged
    // while he still seems to be online.
    play("wait FriendInfo.awayLight");
    // A new day would renew what can be given and fought, but with the friend away both buttons
    // stay disabled.
    passUntil(0);
    for (const char* button : {"btn_send_energy", "btn_friend_pk"}) EXPECT_FALSE(isEnabled(button)) << button;
}

TEST_F(FriendsTest, TagsThatLeadNowhereAreRefusedAndAStrangerIsAskedForOnce) {
    start();
    // Made friends in capitals and typed in small letters below: tags are compared without regard
    // to case.
    befriendLord("LORD26");
    play("tap btn_friends\n tap BtnAddFriend\n tap btnAdd\n dialog Friend ID is wrong\n yes");
    // The first text is the prompt of the field, which must not be taken for an id.
    const std::pair<std::string, std::string> cases[] = {{"tap to INPUT friend id", "Friend ID is wrong"},
                                                         {"play01", "can't add yourself"},
                                                         {"lord26", "You're friends"},
                                                         {"nobody", "doesn't exist"}};
    for (const auto& [tag, refusal] : cases)
        play("gone PanelCommonConfirm\n type inputTxtField " + tag + "\n tap btnAdd\n dialog " + refusal +
             "\n yes");
    play("gone PanelCommonConfirm\n type inputTxtField lord05\n tap btnAdd\n tap FriendInfo.btn_back");
    play("tap btnAdd\n wait FriendInfo");
    // One request for nobody and one for lord05. The second tap on lord05 is answered from what is
    // already known, and the other tags are refused without asking the server.
    EXPECT_EQ(requestCount<CFriendInfoLoadRequest>(), 2);
    EXPECT_FALSE(isEnabled("btn_friend_pk"));
}

TEST_F(FriendsTest, RefusedGiftsAndFightsCostNothingAndLeaveAWayOn) {
    // More energy than the player can hold, so the client refuses the gift by itself and sends no
    // request.
    player().energy = 9999;
    openLord();
    play("tap btn_get_energy\n dialog Stamina is full\n yes");
    EXPECT_EQ(requestCount<CFriendsGetEnergy>(), 0);

    SFriendsSendOutEnergyResponse away;
    away.result = away.TARGET_USER_OFF_LINE;
    answerNext<CFriendsSendOutEnergy>(away);
    play("tap btn_send_energy\n dialog Friend isn't online\n yes\n expect send_energy_times 20");

    // An answer without pkInfo says nothing about a fight, but it must still end the waiting, so
    // that the button can be tapped again.
    SFriendsPkResponse refusal;
    answerNext<CFriendsPkRequest>(refusal);
    play("tap btn_friend_pk\n gone ConnectingAnimation");
    refusal.pkInfo = std::make_shared<SFriendsPKInfo>();
    refusal.pkInfo->pkErrorType = refusal.PK_ERROR_FRIEND_LEVEL_LIMIT;
    answerNext<CFriendsPkRequest>(refusal);
    // The refused fight is not counted: all 10 are still left.
    play(
        "tap btn_friend_pk\n dialog Insufficient level\n yes\n expect send_pk_times 10\n tap "
        "FriendInfo.btn_back");
}

TEST_F(FriendsTest, ListsPutFirstWhoIsOnlineAndHasAGift) {
    expectComplaint("No hero unknown");
    start();
    play("tap btn_friends");
    const auto one = [](const char* tag, bool isOnline, double minutesAgo) {
        const auto info = std::make_shared<SFriendInfo>();
        info->gamerTag = tag;
        info->isExist = isOnline;
        info->lastLoginTime = Utility::getServerTime() - minutesAgo * 60'000;
        return info;
    };
    SFriendListResponse list;
    // Both lists get the same entries, with a null among them that has to be passed over. Being
    // online weighs more than a gift: GIVER comes first, then PLAIN, and AWAY last in spite of its
    // gift.
    list.friends =
        list.applys = {one("AWAY", false, 0), nullptr, one("PLAIN", true, 90), one("GIVER", true, 43'200)};
    // Index 2 is PLAIN, as the null counts too. The row must be drawn although its leader has no
    // known hero.
    list.friends[2]->heroLeader = std::make_shared<SHeroInfo>();
    list.friends[2]->heroLeader->dataId = "unknown";
    list.friends[2]->name = "A <b>very</b> long name that no row has the room for";
    list.energyReceive = {"AWAY", "GIVER"};
    push(list);
    play("expect FriendInfoListItem#1 ID: GIVER\n expect FriendInfoListItem#1 30 Days");
    // 90 minutes are told as 1 hour, rounded down.
    play("expect FriendInfoListItem#2 1 Hours\n expect FriendInfoListItem#3 Offline\n save friends_odd.png");
    play(
        "tap BtnAddFriend\n wait FriendApplyListItem#2.btn_cancel\n absent FriendApplyListItem#3.btn_cancel");
    play("tap FriendApplyListItem#1.card\n tap FriendApplyListItem#1.btn_comfirm\n dialog doesn't exist");
}

TEST_F(FriendsTest, ASignatureWithASensitiveWordIsNotSent) {
    start();
    play("tap btn_friends\n tap BtnMyInfo");
    // The button is disabled as long as the signature is unchanged.
    EXPECT_FALSE(isEnabled("MyInfo.btnConfirm"));
    play("type signTxt I am the admin\n tap MyInfo.btnConfirm\n dialog sensitive words: admin");
    EXPECT_EQ(requestCount<CFriendSignChange>(), 0);
    EXPECT_EQ(user().sign, "The road is the reward.");
}

TEST_F(FriendsTest, AnEmptiedSignatureTravelsAsAnEmptyText) {
    start();
    // The typed X takes the place of the old signature, so that one backspace leaves the field
    // empty.
    play("tap btn_friends\n tap BtnMyInfo\n type signTxt X");
    stage::World::current().get<stage::Stage>().keyPressed(SDLK_BACKSPACE);
    play("tap MyInfo.btnConfirm\n dialog Signature successfully revised\n yes");
    const ByteArray sent = AmfWriter::write(lastRequest<CFriendSignChange>());
    // In AMF3 the byte 06 marks a string and 01 is the length of an empty one.
    EXPECT_THAT(std::vector(sent.end() - 2, sent.end()), ElementsAre(0x06, 0x01)) << "null would be 01";
    // A fresh login shows what the server has stored, not what the client remembers.
    logInAgain();
    EXPECT_EQ(user().sign, "");
}

TEST_F(FriendsTest, TheCallerOfAnApplicationHearsOnlyOfItsOwnOutcome) {
    start();
    int calls = 0;
    const stage::Callback<void()> done(this, "done", [&calls] { ++calls; });
    FriendsModule::instance().addFriendRequest("PLAY01", done);
    play("dialog can't add yourself\n yes\n gone PanelCommonConfirm");
    // A refusal is an outcome too, so the caller hears of it once.
    EXPECT_EQ(calls, 1);

    // This application never gets its answer, and the link breaks while the callback is waiting.
    // The message pushed after the new login belongs to no application: it may show its dialog but
    // must not reach the old callback.
    ignoreNext<CFriendAddRequest>();
    FriendsModule::instance().addFriendRequest("LORD05", done);
    play("step 200");
    cutLink();
    logInAgain();
    push(SFriendCode());
    play("dialog Friend Information\n yes\n gone PanelCommonConfirm");
    EXPECT_EQ(calls, 1);
}

TEST_F(FriendsTest, AStrangerWhoHasHelpedInABattleBecomesAFriendAndIsOfferedAsOne) {
    start();
    // The first helper is a stranger who fights along and is asked to be a friend afterwards.
    // Opening the same battle again must then mark a helper as a friend.
    play(R"(tap btn_battle
            step 400
            tap BattleListItem:"Black Pine Pass"
            step 600
            tap BattleSubListItem#2
            wait FriendHeroItem#3
            step 800
            tap FriendHeroItem#1
            tap hot_area_right
            tap start_btn
            wait PanelFightResult
            step 6000
            tap PanelFightResult
            step 600
            tap add_friend_ani.btn_confirm
            dialog successfully sent
            yes
            wait BattleSubListItem#1
            step 600
            tap BattleSubListItem#2
            wait FriendItemTxt)");
}

TEST_F(FriendsTest, ALordGivesOnceADayHoweverOftenHeIsBefriended) {
    player().energy = 20;
    openLord();
    play(R"(tap btn_get_energy
            gone getEnergyMc
            tap btn_delete_to_friend
            dialog Are you sure
            yes
            gone PanelCommonConfirm)");
    // Deleting him and making friends again on the same day must not bring the gift back.
    befriendLord("lord26");
    play("tap FriendInfoListItem#1\n wait FriendInfo\n absent btn_get_energy");
}

TEST_F(FriendsTest, AFriendIsOfferedForTheNextBattleAtOnceAndBesideTheOthers) {
    start();
    // All offers are compared as a whole, so a change to any other helper would show up too.
    const auto offers = [] {
        std::map<std::string, std::int32_t> types;
        for (const auto& offer : ReinforcementManger::instance().reinforcements)
            types[offer->gamerTag] = offer->type;
        return types;
    };
    auto expected = offers();
    ASSERT_FALSE(expected.contains("LORD26"));
    expected["LORD26"] = Constant::REINFORCEMENT_TYPE_FRIEND;
    befriendLord("lord26");
    EXPECT_EQ(offers(), expected);

    play(
        "tap btn_friends\n tap FriendInfoListItem#1\n tap btn_delete_to_friend\n yes\n gone "
        "PanelCommonConfirm");
    // He isn't taken out of the offers when the friendship ends; only his type changes.
    expected["LORD26"] = Constant::REINFORCEMENT_TYPE_NONFRIEND;
    EXPECT_EQ(offers(), expected);
}

TEST_F(FriendsTest, AHigherLevelHasRoomForMoreAtOnce) {
    start();
    play("gm give 60000 experience\n tap btn_friends");
    ASSERT_GT(player().level, user().level) << "he is told at his next login";
    // The room follows the server's level, which is ahead of the client's at this moment.
    const int room = user().userData()->readFriendCount(player().level);
    driver().expect("PanelFriends", "/" + std::to_string(room));
    play("relogin");
}

TEST_F(FriendsTest, TheLastFightIsToldWithItsAge) {
    start();
    const auto told = [](double hoursAgo, bool isWin = true, bool isOwn = true) {
        return FriendsModule::createPKResultStr(Utility::getServerTime() - hoursAgo * 3'600'000, isWin,
                                                isOwn);
    };
    // A time in the future counts as just now, and so does anything under an hour. Days are
    // rounded down, 53 hours giving 2, and from the fourth day on no number is told.
    const std::pair<double, const char*> ages[] = {{-5, "you have"},   {0.7, "you have"},
                                                   {3, "3 hours ago"}, {53, "2 days ago"},
                                                   {72, "3 days ago"}, {96, "Several days"}};
    for (const auto& [hours, beginning] : ages) EXPECT_THAT(told(hours), StartsWith(beginning));
    EXPECT_THAT(told(0, false, false), HasSubstr("#00ff00'>Crushing Defeat"));
    EXPECT_THAT(told(0, true, false), HasSubstr("#ff0000'>Win by chance"));
}

}  // namespace
}  // namespace talvek
