/*
 * The first group of tests covers the office, with its patrols, salary and promotion, and the
 * second the ranking by combat power, with its likes and uploads. Both open the real panel, tap
 * through it and compare texts, enabled buttons and the user's money. Prepared answers cover cases
 * that normal play does not bring up, such as unknown ids and empty records. Several tests change
 * user() or replace an answer, and then announce that the client's player may differ from the
 * server's.
 */
#include "talvek/msg/rank.h"

#include <gmock/gmock.h>

#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/msg/ranking.h"
#include "talvek/rank/rank_data.h"
#include "talvek/rank/rank_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::HasSubstr;

struct OfficeTest : tests::GameTest {
    void open() {
        // The panel is opened through its module, so a test can call this again after changing the
        // user or the clock.
        RankModule::instance().showRankPanel();
        driver().step(100);
    }
};

TEST_F(OfficeTest, TheWaitForAPatrolIsCountedByTheServersClock) {
    // Moves the server three hours ahead. A wait counted by the local clock would be wrong by that
    // much.
    server().clock.advance(3 * sandbox::ServerClock::hour);
    playerMayDiffer("patrolAmount");
    playerMayDiffer("patrolLastTime");
    start();
    // Up to 5 seconds left count as ready. Above that, minutes are rounded up: 5.5 seconds give 1,
    // 61 give 2. Exactly 3600 still read as 60 minutes, and hours appear beyond that.
    const struct {
        double secondsLeft;
        const char* shown;  // null when the player may go
    } cases[] = {{5, nullptr},
                 {5.5, "after 1 Min"},
                 {61, "after 2 Min"},
                 {3600, "after 60 Min"},
                 {3660, "after 1 Hours 1 Min"}};
    for (const auto& [secondsLeft, shown] : cases) {
        user().patrolAmount = 1;  // the second one waits ten minutes
        // Places the last patrol so that the ten minutes end when the case says: for 61 seconds
        // left it lies 539 seconds in the past.
        user().patrolLastTime = Utility::getServerTime() + (secondsLeft - 600) * 1000;
        open();
        EXPECT_EQ(isEnabled("btn_free_parade"), !shown) << secondsLeft;
        // Asserted, because the text is read next and must be there when one is expected.
        ASSERT_EQ(driver().sees("free_parade.last_time"), !!shown) << secondsLeft;
        if (shown) EXPECT_THAT(driver().text("free_parade.last_time"), HasSubstr(shown));
    }
}

TEST_F(OfficeTest, SalaryAndPatrolsComeBackTheNextDay) {
    start();
    // Taken before the first patrol, as the full number to which the next day must return.
    const int patrols = RankModule::instance().paradeAmount();
    open();
    play(
        "tap btn_receive\n yes\n tap btn_free_parade\n step 600\n tap PanelParadeResult.btn_confirm\n gone "
        "PanelParadeResult");
    EXPECT_FALSE(isEnabled("btn_receive"));
    EXPECT_EQ(RankModule::instance().paradeAmount(), patrols - 1);
    passHours(24);
    open();
    EXPECT_EQ(RankModule::instance().paradeAmount(), patrols);
    // The second salary in this test shows that the claim is open again after a day.
    play("tap btn_receive\n dialog 8000\n yes");
}

TEST_F(OfficeTest, ASalaryLineIsPaidOnceForEachEntryOfItsRecord) {
    start();
    playerMayDiffer();
    for (const int entries : {0, 1, 3}) {
        const auto coins = std::make_shared<SUserRewardInfo>();
        coins->amount = 50;
        // The ids stay empty because the number of entries is what counts: with 3 of them, 50
        // coins are paid as 150.
        coins->uuidlist.resize(std::size_t(entries));
        SRankGainSalaryResponse answer;
        answer.status = answer.STATUS_SUCCESS;
        answer.rewardInfos = {coins};  // without a time, so the button stays enabled
        answerNext<CRankGainSalaryRequest>(answer);
        const int before = user().money();
        open();
        // Without an entry nothing is paid and no dialog comes up, so there is nothing to confirm.
        play(entries > 0 ? "tap btn_receive\n yes\n step 600" : "tap btn_receive\n step 600");
        EXPECT_EQ(user().money() - before, 50 * entries);
    }
}

TEST_F(OfficeTest, WhatCannotSucceedIsDisabledOrRefused) {
    // Without any Gold the paid patrol is refused with a dialog, while the promotion cannot even
    // be tapped.
    player().cash = 0;
    start();
    open();
    play("tap btn_parade\n dialog Insufficient Gold!\n yes\n tap btn_promotion");
    EXPECT_FALSE(isEnabled("OfficialRankPromotion.btn_promotion"));
    logInAs("master");
    open();
    // For the master the promotion button is missing altogether, not just disabled.
    EXPECT_FALSE(driver().sees("btn_promotion"));
}

TEST_F(OfficeTest, APatrolTellsAllItsMoneyInOneSum) {
    start();
    // Each library gets a second money line, so whichever one the patrol draws has to add up its
    // money.
    for (const auto& [id, library] : RankManager::instance().patrolLibs) {
        const auto more = std::make_shared<RewardData>();
        more->rewardID = "more_money";
        more->type = Constant::CURRENCY_TYPE_MONEY;
        more->amountMin = more->amountMax = 7;
        library->basicRewards.push_back(more);
    }
    const int before = user().money();
    open();
    play("tap btn_free_parade\n step 600");
    // Compared with what was really gained, so the test does not depend on the amounts in the
    // design data.
    driver().expect("PanelParadeResult", "+" + std::to_string(user().money() - before));
}

TEST_F(OfficeTest, APatrolThatTheDesignDataDoesNotKnowIsStillCountedAndPaid) {
    expectComplaint("An unknown event on patrol");
    // An unknown event has no hero, which leaves the name in the picture's path empty.
    expectComplaint("cards/hero/.svg");
    start();
    open();
    SRankPatrolResponse answer;
    answer.status = answer.STATUS_SUCCESS;
    answer.type = CRankPatrolRequest::TYPE_CASH;
    answer.patrolLibId = "moon";
    // A null reward must be passed over and not stop the rest of the answer from being applied.
    answer.basicRewardInfos = {nullptr};
    answer.time = Utility::getServerTime();
    answer.cash = 7;
    answerNext<CRankPatrolRequest>(answer);
    playerMayDiffer();
    play("tap btn_parade\n step 600\n tap PanelParadeResult.btn_confirm\n gone PanelParadeResult");
    // The 7 in the answer is the new balance, not an amount to be added. The patrol counts as a
    // paid one although its event is unknown.
    EXPECT_EQ(user().cash(), 7);
    EXPECT_EQ(user().patrolCashAmount, 1);
}

struct FightRankingTest : tests::GameTest {
    // The last step gives the rows time to settle before they are read or tapped.
    void open() { play("tap btn_crown\n tap CombatPowerRankBtn\n wait FightRankingItem\n step 1000"); }
};

TEST_F(FightRankingTest, ALikeOfSomebodyUnlistedChangesNoRowAndStillPays) {
    start();
    open();
    // The text of the whole panel is kept, so a change in any row would be noticed.
    const std::string before = driver().text("PanelFightRanking");
    const int money = user().money();
    SFtRankingLikeResp answer;
    // This answer names a player who has no row, although the first row was tapped. The 1000 for
    // liking are due all the same.
    answer.targetUuid = "stranger";
    answer.likedTimes = 777;
    answerNext<CFtRankingLike>(answer);
    playerMayDiffer("money");
    play("tap FightRankingItem#1.praise_mouse\n step 100");
    EXPECT_EQ(driver().text("PanelFightRanking"), before);
    EXPECT_EQ(user().money(), money + 1000);
}

TEST_F(FightRankingTest, ALikeCountsInItsRowAfterAnIdleCutToo) {
    start();
    open();
    const int likes = std::stoi(driver().text("FightRankingItem#1.praiseNum"));
    cutLink();
    // The link has been dead for three seconds when the like is tapped, so it has to go out after
    // a reconnect and still reach its row.
    play("step 3000\n tap FightRankingItem#1.praise_mouse");
    driver().expect("FightRankingItem#1.praiseNum", std::to_string(likes + 1));
}

TEST_F(FightRankingTest, AnUploadThatIsNoBetterAsksFirstAndADeclinedOneUsesUpTheInterval) {
    start();
    open();
    play("tap BtnSubmitCombatPower\n yes\n tap PanelFightRanking.BtnBack");
    // Twelve minutes are longer than the interval, so the question comes up instead of a wait.
    // Declining it starts a new interval of ten minutes.
    passHours(0.2);
    play(
        "tap CombatPowerRankBtn\n tap BtnSubmitCombatPower\n dialog hasn't been improved\n no\n"
        "tap BtnSubmitCombatPower\n dialog 10 minutes left\n yes");
    // Three minutes later seven are left.
    passHours(0.05);
    play("tap BtnSubmitCombatPower\n dialog 7 minutes left\n yes");
    // The first upload is the only one sent. The declined one and both early taps stay with the
    // client.
    EXPECT_EQ(requestCount<CFtRankingUploadNum>(), 1);
}

TEST_F(FightRankingTest, TheBoardIsNotAskedForTwiceInTenSecondsAndKnowsOfALike) {
    start();
    open();
    const int likes = std::stoi(driver().text("FightRankingItem#1.praiseNum"));
    // Back on the board within ten seconds, the player sees the list the client has kept. It must
    // already include the like, because no new list is fetched to correct it.
    play(
        "tap FightRankingItem#1.praise_mouse\n step 500\n tap PanelFightRanking.BtnBack\n"
        "tap CombatPowerRankBtn\n wait FightRankingItem");
    EXPECT_EQ(requestCount<CFtRankingShowList>(), 1);
    driver().expect("FightRankingItem#1.praiseNum", std::to_string(likes + 1));
}

}  // namespace
}  // namespace talvek
