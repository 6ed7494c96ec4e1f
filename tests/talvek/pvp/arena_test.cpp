/*
 * Plays the arena through its screens against a sandbox server, from the lobby button to fights,
 * reports, purchases, rewards and rankings. Scripts of taps and waits drive the client, while
 * standing() reaches into what the server remembers of the player, so a test can prepare or change
 * that state behind the client's back. Prepared answers and request counts show what the client
 * asked and what it settled by itself. Many cases cut the link at a chosen moment, and the order
 * of holding answers, tapping and cutting decides what got lost. The last two tests use the PVP
 * entrance's own panels.
 */
#include "sandbox/arena.h"

#include <gmock/gmock.h>

#include "talvek/login/login_module.h"
#include "talvek/msg/tactical.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/arena/arena_module.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "tests/support/game_test.h"
#include "tests/support/other_player.h"

namespace {

using namespace talvek;
using testing::AllOf;
using testing::HasSubstr;

struct ArenaTest : tests::GameTest {
    sandbox::ArenaMemory& standing() { return account().memory<sandbox::ArenaMemory>(); }

    // The memory has to be set before start(), since the raids it brings about are what the report
    // tests later find in the list.
    void enterArena() {
        standing().lastRaidTime = 1;  // he has been there before, so lords have attacked him since
        start();
        play("tap btn_crown\n tap arenaBtn\n wait ArenaIndex\n step 500");
    }
    // Ends when the enemy's panel has closed, which a refusal or an offer to buy does as well as a
    // fight. Callers have to check for themselves what came of it.
    void attack() { play("tap ArenaMapItem#2.playerMc\n tap btn_start_fight\n gone ArenaBattle"); }
    void watchFight() { play("wait GpuFightPanel\n wait ArenaFightResult 180000"); }
    // Cuts the link while no request is under way and logs in again, so nothing is lost and the
    // screens stay as they were. The 500 ms let the answers that follow the login arrive.
    void loseIdleLink() {
        cutLink();
        comeBack();
    }
    void comeBack() {
        LoginModule::instance().connectServer();
        driver().step(500);
    }
    // The counter holds attacks already made, so setting it to the daily limit leaves none.
    void useUpAttacks() { standing().counts->attackTimes = ArenaManager::instance().attackTimes; }

    template <class Answer>
    static Answer refusal(int code) {
        Answer answer;
        answer.code = code;
        return answer;
    }
};

// The limit is inclusive: one level short shows no count and sends no request, while the exact
// level opens the arena with 5 attacks.
TEST_F(ArenaTest, ALockedArenaShowsNoCountAndTellsItsLevel) {
    start();
    ArenaManager::instance().levelLimit = user().level + 1;
    play("tap btn_crown\n absent arenaNum\n tap arenaMouse\n expect arenaAni 31");
    EXPECT_EQ(requestCount<CArenaShowMainPage>(), 0);

    ArenaManager::instance().levelLimit = user().level;
    play("tap btn_home\n tap btn_crown\n expect arenaNum 5\n tap arenaBtn\n wait ArenaIndex");
}

TEST_F(ArenaTest, RefusalsSayWhyAndClearTheCooldown) {
    enterArena();
    const std::pair<int, const char*> refusals[] = {{-1, "Internal server error"},
                                                    {-11, "already been defeated"},
                                                    {-12, "seconds left"},
                                                    {-14, "defense quota"}};
    for (const auto& [code, text] : refusals) {
        answerNext<CArenaBeginFight>(refusal<SArenaFightResult>(code));
        attack();
        EXPECT_THAT(driver().dialog(), HasSubstr(text));
        driver().yes();
    }
    // A cooldown left standing by one refusal would stop the next attack in the client, and fewer
    // than four requests would go out.
    EXPECT_EQ(requestCount<CArenaBeginFight>(), 4);
}

TEST_F(ArenaTest, ARefreshBringsOthers) {
    enterArena();
    const auto before = standing().enemyIds;
    play("tap btn_refresh\n wait PanelCommonConfirm\n yes\n gone PanelCommonConfirm\n step 500");
    EXPECT_EQ(standing().enemyIds.size(), before.size());
    // None of the enemies from before may turn up again, so a mere reshuffle of the same ids would
    // fail.
    for (const auto& id : standing().enemyIds) EXPECT_EQ(std::ranges::count(before, id), 0) << id;
}

TEST_F(ArenaTest, ATapBesideTheButtonStartsNoFight) {
    enterArena();
    play("tap ArenaMapItem#2.playerMc\n tap ArenaBattle.winRate\n gone ArenaBattle");
    EXPECT_EQ(requestCount<CArenaBeginFight>(), 0);
    play("tap ArenaMapItem#2.playerMc\n wait btn_start_fight");
}

// The second tap comes at about 2 s. The tips are still there at 2.5 s and gone at 3.2 s, whereas
// a timer restarted by that tap would keep them until 5 s.
TEST_F(ArenaTest, TheStatisticsHideThreeSecondsAfterTheEarliestTap) {
    enterArena();
    play("tap top.mouse_mc\n step 2000\n tap top.mouse_mc\n step 500");
    EXPECT_TRUE(driver().sees("ArenaIndex.tips"));
    play("step 700\n absent ArenaIndex.tips");
}

TEST_F(ArenaTest, AFightCountsOnBothSidesAndTheHeldMapRemembersIt) {
    enterArena();
    // A long cooldown makes sure that the attack on the next enemy further down still falls within
    // it.
    ArenaManager::instance().attackCD = 1000;
    attack();
    watchFight();
    play("tap ArenaFightResult.mouseMc");
    EXPECT_FALSE(driver().sees("ArenaFightResult.mouseMc"));
    EXPECT_EQ(driver().text("have_food.num"), std::to_string(standing().points));
    EXPECT_EQ(user().arenaPoint(), standing().points);
    EXPECT_EQ(ArenaModule::instance().attackTimesLeft(), 4);

    play("tap btn_leave\n tap ArenaMapItem#3.playerMc\n tap btn_start_fight\n dialog seconds left\n yes");
    // The count stays at one because the client turns the second attack down from the cooldown it
    // holds, without asking the server.
    EXPECT_EQ(requestCount<CArenaBeginFight>(), 1);

    // A main page that is refused leaves the held one, which the next ten seconds show without asking.
    answerNext<CArenaShowMainPage>(refusal<SArenaShowMainPageResp>(-5));
    play(
        "tap ArenaIndex.btn_back\n expect arenaNum 4\n tap arenaBtn\n step 500\n tap arenaBtn\n wait "
        "\"Attacked\"");
    // One request came from entering and one was refused; the second tap on the button added none.
    EXPECT_EQ(requestCount<CArenaShowMainPage>(), 2);
}

TEST_F(ArenaTest, TheMapTellsOfAFightWhenItIsOver) {
    enterArena();
    // Takes the texts above and below the map and the number of beaten enemies as one string, so a
    // single comparison notices a change in any of them.
    const auto map = [&] {
        return driver().text("ArenaIndex.top") + driver().text("ArenaIndex.bottom") + "\n" +
               std::to_string(driver().count("\"Attacked\"")) + " beaten";
    };
    for (const auto& [enemy, beaten] :
         {std::pair("ArenaMapItem#2", "1 beaten"), {"ArenaMapItem#3", "2 beaten"}}) {
        const std::string before = map();
        play("tap " + std::string(enemy) + ".playerMc\n tap btn_start_fight\n gone ArenaBattle");
        // Goes frame by frame because a map that gave the result away for only a moment before the
        // fight appears would slip past a single check at the end.
        for (; !driver().sees("GpuFightPanel"); driver().frame()) EXPECT_EQ(map(), before);
        // The user's points are already the new ones when the fight opens; only the map holds them
        // back until the fight is left.
        EXPECT_EQ(user().arenaPoint(), standing().points);
        play("wait ArenaFightResult 180000\n tap ArenaFightResult.mouseMc\n tap btn_leave");
        EXPECT_THAT(map(), AllOf(HasSubstr(std::to_string(standing().points)), HasSubstr(beaten)));
        cutLink();  // so the next attack logs in first, which brings a new map while that fight loads
    }
}

// The first revenge is refused for want of attacks, the purchase follows, and the client sends the
// same revenge again. That makes two requests with one recordId and a single charge of 80.
TEST_F(ArenaTest, ABoughtAttackRepeatsTheRevengeThatWasRefused) {
    enterArena();
    useUpAttacks();
    // The price depends on this number: 80 after two purchases, against 20 with none in the tests
    // below. The purchase made here is the third, after which no more are sold.
    standing().purchasesToday = 2;
    const int cash = user().cash();
    play("tap btn_report\n tap btn_back_attack\n dialog 80\n yes");
    watchFight();
    const auto revenges = requests<CArenaRevenge>();
    ASSERT_EQ(revenges.size(), 2u);
    EXPECT_EQ(revenges[1]->recordId, revenges[0]->recordId);
    EXPECT_EQ(user().cash(), cash - 80);

    play("step 10000\n tap btn_leave");
    attack();
    EXPECT_THAT(driver().dialog(), HasSubstr("can't purchase any more"));
}

// Seven attacks made against a limit of five must read as 0 left, not -2, and one bought attack
// must then give 1. Without stamina the fight can't begin, so the bought attack stays unspent and
// can be compared on the map, in the lobby and after a new login.
TEST_F(ArenaTest, ABoughtAttackThatHasToWaitStandsInEveryCount) {
    standing().counts->attackTimes = 7;  // two were those of a legend box that has ended since
    player().energy = 0;
    enterArena();
    EXPECT_EQ(driver().text("ArenaIndex.lastTimes"), "0");
    attack();
    play("dialog 20\n yes\n dialog Stamina\n tap PanelCommonConfirm.BtnBack\n expect ArenaIndex.lastTimes 1");
    play("tap ArenaIndex.btn_back\n expect arenaNum 1\n relogin\n tap btn_crown\n expect arenaNum 1");

    // Attacks made beyond the limit must not eat into those granted: after ten, a grant of 3 still
    // shows 3.
    standing().counts->attackTimes = 10;
    play("gm arena 3\n relogin\n tap btn_crown\n expect arenaNum 3");
}

TEST_F(ArenaTest, APurchaseThatCantBeAppliedKeepsTheLink) {
    enterArena();
    useUpAttacks();
    SArenaBuyAttack tooDear;
    // One more than the player owns, so the client can't take the charge from his cash.
    tooDear.cash = user().cash() + 1;
    answerNext<CArenaBuyAttack>(tooDear);
    attack();
    // After 20 seconds the reports still open, which needs a working link. The single fight
    // request is the one that was refused; a failed purchase must not repeat it.
    play("yes\n step 20000\n tap btn_report\n wait ArenaBattleReport");
    EXPECT_EQ(requestCount<CArenaBeginFight>(), 1);
}

// Five wins open five rewards, and one of them is a hero, hence exactly one more. The second tap
// on claiming all finds nothing left, and the lobby's number is gone.
TEST_F(ArenaTest, ClaimingAllGrantsEveryReachedRewardOnce) {
    standing().counts->attackWinTimes = 5;
    enterArena();
    const auto heroes = user().heros().size();
    play(
        "expect rewardsNum 5\n tap btn_bonus\n tap BtnReceiveAllBonus\n dialog Reward Result\n yes\n gone "
        "BonusItem");
    EXPECT_EQ(user().heros().size(), heroes + 1);
    play("tap BtnReceiveAllBonus\n tap ArenaBonus.BtnBack\n absent rewardsNum");
}

TEST_F(ArenaTest, ARewardThatTheServerNoLongerGrantsIsLockedAtOnce) {
    standing().counts->attackWinTimes = 5;
    enterArena();
    play("tap btn_bonus\n wait BtnReceiveAllBonus\n absent BonusItem:\"0/1\"");
    // Takes the wins back on the server only, so the open panel still offers a reward that the
    // claim will find out of reach. The row then has to show 0/1 without being opened again.
    standing().counts->attackWinTimes = 0;
    play("tap BtnReceiveAllBonus\n wait BonusItem:\"0/1\"");
}

TEST_F(ArenaTest, ANewDayBringsAttacksAndALetterForTheRank) {
    enterArena();
    // With the attacks used up, the 5 seen after the login can only come from the new day.
    useUpAttacks();
    passHours(24);
    driver().logInAgain();
    play("tap btn_crown\n expect arenaNum 5");
    play("tap btn_home\n tap PanelHome.btnReward\n tap PanelBonus.mouse2\n wait MailItem:\"Conquest\"");
}

TEST_F(ArenaTest, AnotherPlayersAttackIsFoundInTheReports) {
    enterArena();
    tests::OtherPlayer master(*this, "master");
    master.send(CArenaShowMainPage());
    CArenaBeginFight request;
    request.enemyId = master.last<SArenaShowMainPageResp>()->enemies.at(0)->userId;
    // The rest relies on the other player's first enemy being this test's own player; otherwise
    // the attack would land in someone else's reports.
    ASSERT_EQ(request.enemyId, user().id);
    master.send(request);
    ASSERT_TRUE(master.last<SArenaFightResult>()->info->bWin);

    const std::string row = "ArenaBattleReportItem:\"" + account("master").user->nickname + "\"";
    // The report is told from the defender's side: the attacker won, so the row says Lost and
    // offers a revenge.
    play("tap btn_report\n expect " + row + " Lost\n wait " + row + ".btn_back_attack");

    standing().defences.clear();  // newer ones have taken their places
    // The server no longer knows the defence, so asking for revenge has to remove the row instead
    // of leaving a button that leads nowhere.
    play("tap " + row + ".btn_back_attack\n gone " + row);
}

TEST_F(ArenaTest, AnAttackOnALinkThatWasDownIsShownAndLeadsToAFreshMap) {
    enterArena();
    // The client still believes in the link when the attack is tapped, so it has to log in first
    // and send the attack after that.
    cutLink();
    attack();
    watchFight();
    play("tap ArenaFightResult.mouseMc\n tap btn_leave\n wait \"Attacked\"");
}

TEST_F(ArenaTest, ALinkThatIsCutInMidAttackLeavesAWayOn) {
    enterArena();
    // Held before the attack and cut after it: the server carries the attack out, but its answer
    // never arrives.
    holdAnswers();
    attack();
    cutLink();
    play(
        "wait PanelCommonConfirm\n yes\n step 3000\n tap btn_report\n wait ArenaBattleReportItem#3\n"
        "tap ArenaBattleReport.btn_back\n wait \"Attacked\"");
    // The enemy shows as attacked after a single request, so the client learned of the fight from
    // the new map and did not send it again.
    EXPECT_EQ(requestCount<CArenaBeginFight>(), 1);
}

TEST_F(ArenaTest, AnAttackBoughtOnADeadLineStandsInTheCount) {
    enterArena();
    useUpAttacks();
    attack();
    // Cut while the offer to buy is already open, so the confirmation itself is what meets the
    // dead line.
    cutLink();
    play("dialog 20\n yes\n expect ArenaIndex.lastTimes 1");
}

TEST_F(ArenaTest, AnIdleCutClosesTheLookOnlyAtWhomIsBeatenByNow) {
    enterArena();
    play("tap ArenaMapItem#2.playerMc");
    loseIdleLink();
    play("wait btn_start_fight");
    // All enemies but the last count as beaten, among them the one being looked at. The first cut
    // left his panel open; this one has to close it.
    standing().attackedIds = standing().enemyIds;
    standing().attackedIds.pop_back();
    loseIdleLink();
    play("gone ArenaBattle\n wait \"Attacked\"");

    // The player of rank 1 has btn_pk where an enemy has the fight button, so being beaten doesn't
    // concern him, and his panel outlives the cut.
    play("scroll ArenaIndex.mapList ArenaMapItem.rankNo:\"1\"\n tap ArenaMapItem.playerMc");
    loseIdleLink();
    play("wait btn_pk\n tap ArenaBattle.winRate\n gone ArenaBattle\n wait ArenaMapItem.rankNo:\"1\"");
}

TEST_F(ArenaTest, AMainPageThatWasRefusedIsNotAskedForAgainAtOnce) {
    enterArena();
    answerNext<CArenaShowMainPage>(refusal<SArenaShowMainPageResp>(SArenaResponse::FAIL_NO_OPPONENT_FOUND));
    loseIdleLink();
    // Entering made the first request and the login the second. A client that answered the refusal
    // by asking again would reach three within the half second.
    EXPECT_EQ(requestCount<CArenaShowMainPage>(), 2);
}

TEST_F(ArenaTest, AfterAnIdleCutTheKingdomsStillHaveTheirRanks) {
    enterArena();
    play("tap btn_prestige_rank\n expect ArenaRank.tips_txt Prestige rank is No.");
    // The ranking stays open over the new login, and its other tab must still have an answer to
    // show.
    loseIdleLink();
    play("tap ArenaRank.mouse2\n expect ArenaRank.tips_txt not on the list");
}

TEST_F(ArenaTest, ANewDayThatBeginsWhileTheLineIsDownIsSeenAfterTheLogin) {
    enterArena();
    useUpAttacks();
    cutLink();
    passUntil(5);
    // Only this login can tell the client of the new day; without it the count would stay at 0.
    comeBack();
    play("expect ArenaIndex.lastTimes 5");
}

TEST_F(ArenaTest, ALateAnswerOpensTheArenaAgain) {
    enterArena();
    play("tap ArenaIndex.btn_back");
    // Arrives when the player is already back in the lobby. Closing the ranking it opens must lead
    // to the arena's map, not to an empty screen.
    push(SArenaGetRankList());
    play("expect ArenaRank not on the list\n tap ArenaRank.btn_back\n wait ArenaMapItem.playerMc");
}

TEST_F(ArenaTest, ATeamWithEmptySlotsCanBeLookedAt) {
    expectComplaint("No hero");
    start();
    SArenaGetUserDetail detail;
    detail.userName = "Nobody";
    // One slot has no hero at all and the other a hero with nothing filled in; tapping the first
    // must do no harm. The complaint is announced up front because the harness is told of it
    // before it occurs.
    detail.heroInfos = {nullptr, std::make_shared<SHeroInfo>()};
    detail.equipInfos = {{}, {nullptr}};
    auto& hub = PVPEntranceModule::instance();
    hub.showUserDetailPanel(detail, {&hub, &PVPEntranceModule::showPVPEntrancePanel});
    play(
        "expect user_info Nobody\n absent artofwar_info\n tap hero_no1\n tap PanelPVPHeroDetail.btn_back\n "
        "wait PanelPVPEntrance");
}

TEST_F(ArenaTest, TheOrderOfBattleIsOnlySavedByAConfirm) {
    start();
    auto& hub = PVPEntranceModule::instance();
    // Returns the order as it was before the drag, so each caller can work out what the chosen
    // button should have left behind.
    const auto rearrange = [&](const std::string& button) {
        hub.showCommonTacticalPanel({&hub, &PVPEntranceModule::showPVPEntrancePanel});
        auto before = user().tacticalSlots();
        play("drag team_0 team_4\n tap PanelCommonTactical." + button + "\n wait PanelPVPEntrance");
        return before;
    };
    auto slots = rearrange("btn_back");
    EXPECT_EQ(user().tacticalSlots(), slots);
    EXPECT_EQ(requestCount<CTacticalRequest>(), 0);

    slots = rearrange("btn_confirm");
    // Dragging the first slot onto the fifth swaps the two, and the request must carry the whole
    // order with just that change.
    std::swap(slots[0], slots[4]);
    EXPECT_EQ(lastRequest<CTacticalRequest>().tacticallist, slots);
}

}  // namespace
