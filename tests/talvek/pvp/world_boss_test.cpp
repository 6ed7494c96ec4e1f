/*
 * The world boss is played here from the list of bosses to the mails that pay its ranks. A typical
 * test opens the list, enters a boss page, attacks and then moves the clock, by steps with the
 * panels running or by whole hours. Prepared, held or ignored answers stand for refusals and
 * broken links. Counting requests shows what the client keeps for itself and what it asks for
 * again.
 */
#include <gmock/gmock.h>

#include "talvek/login/login_module.h"
#include "talvek/msg/boss.h"
#include "talvek/msg/mail.h"
#include "talvek/pvp/boss/boss_data.h"
#include "tests/support/game_test.h"
#include "tests/support/other_player.h"

namespace talvek {
namespace {

// At noon the Demon has just opened, and the Golden Mane has just closed.
struct WorldBossTest : tests::GameTest {
    // Starts from the home screen, so a test that is on another panel has to go back or log in
    // again first.
    void openList() { play("tap btn_crown\n tap BossBtn\n step 500"); }
    void openDemon() {
        openList();
        // The tenth rank shows that the boss's top ten has arrived, so tests act on a filled page.
        play("tap BossListItem:\"The Demon\"\n wait PlayerRank#10");
    }
    // The step of more than a second lets one attack finish, so that calls can follow each other
    // directly.
    void attack() { play("tap btn_money_begin_fight\n step 1100"); }
};

TEST_F(WorldBossTest, OneClosesAndTheOtherOpensOnTimeAndIsAskedForOnce) {
    start();
    openDemon();
    // The step is 29.5 minutes of a 30 minute opening. The rest is rounded up and shown as 1. Once
    // the Demon closes, its page counts 30 minutes to the next opening and the list shows the two
    // bosses swapped.
    play(R"(step 1770000
            expect BossFightIndex.timeNum 1
            wait btn_money_begin_fight
            wait begin_money_fight_not_open 45000
            expect BossFightIndex.timeTxt Open after
            expect BossFightIndex.timeNum 30
            tap BossFightIndex.btn_back
            wait BossListItem:"The Demon".closed
            expect BossListItem:"The Golden Mane".timeTxt Close after
            tap BossListItem:"The Golden Mane")");
    attack();
    play("expect moneyTimes 4");
    // One request for the first list and one for the change of openings.
    EXPECT_EQ(requestCount<CBossMainPageDataRequest>(), 2);
}

TEST_F(WorldBossTest, ABlowIsNotShownOverTheNextBoss) {
    start();
    openDemon();
    attack();
    // The player leaves while the damage is still on the screen, and it must not be carried over
    // to the other boss's page.
    play(R"(wait resultAni.damage.words
            tap BossFightIndex.btn_back
            tap BossListItem:"The Golden Mane"
            wait BossFightIndex
            absent resultAni.damage.words)");
}

TEST_F(WorldBossTest, AtAnyHourOneBossIsOpenAndOneIsClosed) {
    start();
    const double noon = server().clock.now();
    // Seven minutes share no factor with the half-hour openings, so the samples fall on ever
    // different minutes within them.
    for (double time = noon; time < noon + sandbox::ServerClock::day; time += 7 * 60'000) {
        std::set<bool> states;
        for (const auto& [id, boss] : BossManager::instance().mapDesignData) {
            // Asking from one open duration ago finds an opening that is still running. If a boss
            // opens at 12:00 for 30 minutes, then at 12:10 the search starts at 11:40 and finds
            // 12:00, which has passed: open. At 12:40 it starts at 12:10 and finds a later time:
            // closed.
            if (boss->levelLimit <= 15)
                states.insert(boss->readNextOpening(time - boss->readOpenDuration()).value() <= time);
        }
        // Two states in the set mean that at least one boss is open and at least one is closed.
        ASSERT_EQ(states.size(), 2) << (time - noon) / 60'000 << " minutes after noon";
    }
}

TEST_F(WorldBossTest, TheListIsSortedAndLeavesOutWhatItDoesNotKnow) {
    expectComplaint("has no boss boss0");
    start();
    SBossMainPageDataResp page;
    // The entries are out of order, and boss0 is unknown and must be dropped. 61 seconds round up
    // to 2 minutes, 3600 still read as 60 minutes, and 3601 switch to hours.
    for (const auto& [id, seconds] :
         {std::pair{"boss3", 3601}, {"boss0", 5}, {"boss2", 3600}, {"boss1", 61}}) {
        auto& entry = *page.bossEntries.emplace_back(std::make_shared<SBossMainPageInfo>());
        entry.eventId = id;
        entry.timeLeft = seconds;
        entry.bossHpLeft = 29;
        // A total of zero must give 0% and not a division by zero. The entry with 61 seconds shows
        // 29 of 100.
        entry.bossTotalHp = seconds == 61 ? 100 : 0;
    }
    page.bossEntries.emplace_back();
    answerNext<CBossMainPageDataRequest>(page);
    openList();
    // The later step of 70 seconds passes the 61 of the first entry, which must then open while
    // the second is still closed.
    play(R"(expect BossListItem#1 The Demon
            expect BossListItem#1.timeNum 2
            expect BossListItem#1.percent 29%
            expect BossListItem#2.timeNum 60
            expect BossListItem#2.percent 0%
            expect BossListItem#3.timeTxt Hours Open after
            absent BossListItem#4
            step 70000
            wait BossListItem#1.open
            wait BossListItem#2.closed)");
}

TEST_F(WorldBossTest, AListThatWasRefusedDoesNotOpenByItselfLater) {
    start();
    openList();
    // The new login makes the client ask for the list again, so the refusal below is what it gets.
    logInAgain();
    SBossMainPageDataResp refusal;
    refusal.code = SBossResponse::FAIL_INTERNAL_SERVER_ERROR;
    answerNext<CBossMainPageDataRequest>(refusal);
    openList();
    // 1900 seconds reach beyond the next change of openings, when the list is fetched anew. That
    // must not bring up a panel the player is no longer waiting for.
    play("dialog Internal server error\n yes\n step 1900000\n absent PanelBoss");
    // Proves that a later request did go out, so the panel was not absent for want of an answer.
    EXPECT_GT(requestCount<CBossMainPageDataRequest>(), 2);
}

TEST_F(WorldBossTest, AListThatWasRefusedIsNotAskedForAgainAtOnce) {
    start();
    openList();
    SBossMainPageDataResp refusal;
    refusal.code = SBossResponse::ERROR_BOSS_EVENT_CLOSED;
    answerNext<CBossMainPageDataRequest>(refusal);
    cutLink();
    // Reconnects directly, without a tap on the list. The refused request is the second and last
    // one.
    LoginModule::instance().connectServer();
    driver().step(1000);
    EXPECT_EQ(requestCount<CBossMainPageDataRequest>(), 2);
}

TEST_F(WorldBossTest, ATopTenThatWasRefusedIsNotAskedForAgain) {
    start();
    openList();
    SBossSingleEventDataResp refusal;
    refusal.code = SBossResponse::ERROR_BOSS_EVENT_CLOSED;
    answerNext<CBossSingleEventDataRequest>(refusal);
    // Two more seconds on the page would be time enough for a repeated request to show up in the
    // count.
    play("tap BossListItem:\"The Golden Mane\"\n toast hasn't been open\n step 2000");
    EXPECT_EQ(requestCount<CBossSingleEventDataRequest>(), 1);
}

TEST_F(WorldBossTest, ABossThatIsOpenedOnADeadLineShowsItsTenBest) {
    start();
    openList();
    // The link is cut before the tap, so the top ten can arrive only if the request outlives the
    // reconnect.
    cutLink();
    play("tap BossListItem:\"The Demon\"\n wait PlayerRank#10");
}

TEST_F(WorldBossTest, RewardsShowWhatCanBeClaimedAlsoAfterALookAtThoseByRank) {
    start();
    openDemon();
    // The login happens with the rewards by rank still open. The next visit has to start with the
    // claimable ones.
    play("tap btn_reward\n step 400\n tap btn_view_reward\n wait rewardView");
    logInAgain();
    openDemon();
    play("tap btn_reward\n wait BonusItem\n absent rewardView");
}

TEST_F(WorldBossTest, ARefusalCostsNothingAndLetsTheNextTapThrough) {
    // Set before start(), so the player logs in with these amounts. 999 is one short of the first
    // attack's price.
    player().money = 999;
    player().cash = 9;
    start();
    openDemon();
    play(R"(tap btn_money_begin_fight
            dialog Insufficient Copper
            yes
            tap btn_begin_fight
            dialog Insufficient Gold
            yes
            expect moneyTimes 5
            tap btn_report
            toast no battle report)");
    // Both taps reached the server. Had the first refusal left the page locked, there would be one
    // request.
    EXPECT_EQ(requestCount<CBossApplyToFight>(), 2);
}

TEST_F(WorldBossTest, AnAttackBeginsWhereverItsButtonIsTapped) {
    start();
    openDemon();
    // The tap goes to a point near the right edge, since the middle of the button would not show
    // the overlap.
    const auto button = driver().find("btn_money_begin_fight")->shownBounds();
    driver().tap(stage::Point{button.x + button.width - 12, button.y + button.height / 2});
    EXPECT_EQ(requestCount<CBossApplyToFight>(), 1) << "the glow of the other button reaches over this one";
}

TEST_F(WorldBossTest, TheMasterNeedsSeveralAttacksForTheAdmiral) {
    playAs("master");
    start();
    // The Admiral is open at 18 o'clock.
    passUntil(18);
    openList();
    play("tap BossListItem:\"The Drowned Admiral\"\n step 1000");
    // The text ends in a percent sign, at which stoi stops reading.
    const auto percentLeft = [&] { return std::stoi(driver().text("BossFightIndex.percent")); };
    const int before = percentLeft();
    attack();
    // One attack takes more than 4 and less than 40 points, so a whole boss needs at least three.
    EXPECT_GT(percentLeft(), before - 40);
    EXPECT_LT(percentLeft(), before - 4);
}

TEST_F(WorldBossTest, ALevelTooLowIsToldTheBossesOwn) {
    start();
    // The toast has to quote the limit from this boss's own entry, so it is set to a number of its
    // own.
    BossManager::instance().mapDesignData.at("boss1")->levelLimit = 45;
    openList();
    play("tap BossListItem#1\n tap btn_money_begin_fight\n toast after level 45");
}

TEST_F(WorldBossTest, AttacksRunOutAndComeBackWithTheNextOpening) {
    start();
    openDemon();
    const int32_t money = user().money();
    attack();
    play("expect rankMc Practice");  // the table of the best follows
    // Counts from 1 because one attack was made above. Together they use up all five.
    for (int count = 1; count < 5; ++count) attack();
    // The price climbs with each attack and stays at 6000 from the fourth on, 19000 in all.
    EXPECT_EQ(user().money(), money - 1000 - 2000 - 4000 - 6000 - 6000);
    // With no attacks left the buttons give way to a hint. Four rewards are due after five
    // attacks, and once claimed they leave one row, which stands at 5 of 10.
    play(R"(wait timesTip
            absent btn_begin_fight
            expect reward_amount 4
            step 1500
            save boss_no_attacks.png
            tap btn_reward
            tap "Claim all"
            dialog Reward Result
            yes
            expect BonusItem 5/10
            absent BonusItem#2)");
    // An hour later the boss has opened again, with full attacks, no rank and nothing left to
    // claim.
    passHours(1);
    logInAgain();
    openDemon();
    play("expect moneyTimes 5\n expect damageRankMc Unlisted\n absent reward_amount");
}

TEST_F(WorldBossTest, OnlyTheFirstOfADaysLastBlowsPaysInFull) {
    start();
    tests::OtherPlayer master(*this, "master");
    CBossApplyToFight attack;
    attack.eventDataId = "boss1";
    // The master fells the boss with a single blow in two openings of the same day, an hour apart.
    for (int opening = 0; opening < 2; ++opening) {
        master.send(attack);
        ASSERT_TRUE(master.last<SBossFightResult>()->info->isKiller);
        server().clock.advance(sandbox::ServerClock::hour);
    }
    master.send(CMailListRequest());
    std::vector<std::size_t> attachments;
    for (const auto& mail : master.last<SMailNew>()->mailList)
        if (mail->title == "World boss") attachments.push_back(mail->attachments.size());
    // The first last blow brings two attachments and the second one. The order of the mails does
    // not matter.
    EXPECT_THAT(attachments, testing::UnorderedElementsAre(2, 1));
    playerMayDiffer();
}

TEST_F(WorldBossTest, ABossThatReopensIsWholeForWhoeverWaitsOnItsPage) {
    start();
    openDemon();
    for (int count = 0; count < 5; ++count) attack();
    play("wait timesTip");
    passHours(1);
    // The page has stayed open all the time, so attacks, price and rank must be renewed without a
    // login or a tap.
    play("step 11000\n expect moneyTimes 5\n expect needMoneyMc 1000\n expect damageRankMc Unlisted");
}

TEST_F(WorldBossTest, AnAttackWhoseAnswerGotLostCountsAfterTheNextLogin) {
    start();
    openDemon();
    // The server carries out the attack and its answer is lost with the link. The new login must
    // show it as spent: four left, the next for 2000.
    holdAnswers();
    play("tap btn_money_begin_fight");
    cutLink();
    play("wait PanelCommonConfirm 20000\n yes\n step 3000\n expect moneyTimes 4\n expect needMoneyMc 2000");
}

TEST_F(WorldBossTest, AHugeHitIsShownWholeAndJoinsTheReportsThatAreHeld) {
    start();
    openDemon();
    attack();
    // This visit loads the reports. From then on the client must add new ones itself, which the
    // single request at the end confirms.
    play("tap btn_report\n wait BossBattleReportItem\n tap \"Back\"");
    SBossFightResult result;
    result.info = std::make_shared<SBossFightInfo>();
    // Five thousand million does not fit into 32 bits, so a narrower type on the way to any of the
    // three displays would change the number.
    result.info->damage = result.singleDamage = 5e9;
    answerNext<CBossApplyToFight>(result);
    play(R"(tap btn_begin_fight
            expect totalDamageMc 5000000000
            step 400
            expect resultAni 5000000000
            step 400
            tap btn_report
            expect BossBattleReportItem#2 5000000000
            step 300
            tap BossBattleReportItem#2
            toast no battle report
            tap "Back"
            wait BossFightIndex)");
    EXPECT_EQ(requestCount<CBossGetRecordList>(), 1);
}

TEST_F(WorldBossTest, EqualDamagesShareARankAndEachBossHasItsOwnRankRewards) {
    start();
    // Changes the last band of boss2 alone. The Demon must go on showing 11-100 while the Golden
    // Mane shows 11-77.
    BossManager::instance().mapDesignData.at("boss2")->weeklyRankRewards.back()->upperLimit = 77;
    openDemon();
    SBossWeeklyRankingListResp ranking;
    for (const double damage : {900, 800, 800, 700}) {
        auto& entry = *ranking.infoList.emplace_back(std::make_shared<SBossWeeklyRankInfo>());
        entry.idx = int32_t(ranking.infoList.size()) - 1;
        entry.damage = damage;
        // The player is third in the list but shares 800 with the second, so the page says No. 2.
        // The row behind the tie is number 4.
        if (entry.idx == 2) entry.userId = user().id;
    }
    answerNext<CBossGetWeeklyRankingList>(ranking);
    play(R"(tap btn_rank
            expect tips_txt No.  2
            expect RankingRow#4.rank_no_num 4
            tap btn_view_reward
            expect rewardView 11-100
            tap rewardView."Back"
            tap "Back"
            tap BossFightIndex.btn_back
            step 300
            tap BossListItem:"The Golden Mane"
            tap btn_rank
            expect tips_txt not on the list
            tap btn_view_reward
            expect rewardView 11-77)");
}

TEST_F(WorldBossTest, ATopTenThatComesAfterLeavingAndALostAttackDoNoHarm) {
    start();
    openList();
    // The top ten is on its way while the player leaves both panels. Coming late, it must not
    // reopen anything, and the next visit must still load.
    holdAnswers();
    play("tap BossListItem#1\n tap BossFightIndex.btn_back\n tap \"Back\"");
    releaseAnswers();
    play("step 11000\n absent PanelBoss\n tap BossBtn\n step 500\n tap BossListItem#1\n wait PlayerRank#10");
    // Here the request itself is dropped, so nothing was spent. After one real attack there are
    // four left, not three.
    ignoreNext<CBossApplyToFight>();
    play("tap btn_money_begin_fight");
    cutLink();
    play("wait PanelCommonConfirm 20000\n yes\n step 3000");
    attack();
    play("expect moneyTimes 4");
}

TEST_F(WorldBossTest, RanksArePaidByMailAtTheEndOfTheDayAndOfTheWeek) {
    start();
    openDemon();
    attack();
    const auto readMail = [&](double hours, const std::string& steps) {
        passHours(hours);
        play("relogin\n tap PanelHome.btnReward\n tap PanelBonus.mouse2\n step 500\n" + steps);
    };
    // After one day the single mail is the daily one. Without further attacks there is no rank for
    // the following days, so the second mail after five days is the weekly one.
    readMail(24, "wait MailItem:\"The Demon\"\n absent MailItem:\"The Demon\"#2");
    readMail(4 * 24, "wait MailItem:\"The Demon\"#2");
}

}  // namespace
}  // namespace talvek
