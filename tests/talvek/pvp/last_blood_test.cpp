/*
 * Plays the Last Blood event through its screens against the test server: the countdown to its
 * opening, waves, morale, reports, rankings and rewards. Tests set the player's state before
 * start(), or queue prepared answers that the next requests of that type use up in order. Request
 * counts tell a repeated question from data the client already held. Many cases cut the link or
 * let a day pass, to see which side's state the screens show afterwards.
 */
#include "talvek/msg/last_blood.h"

#include <gmock/gmock.h>

#include "talvek/login/login_module.h"
#include "talvek/pvp/lastblood/last_blood_data.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct LastBloodTest : tests::GameTest {
    // Fights one wave from the index and returns there, allowing 10 seconds until the next can
    // begin. The line break at the end lets further commands be appended directly.
    const std::string wave = R"(tap btn_begin_fight
                                tap btn_next
                                tap start_btn
                                yes
                                wait btn_begin_fight 10000
                                )";
    void open() {
        start();
        play("tap btn_crown\n tap lastBloodBtn\n wait LastBIndex");
    }
    template <class Answer>
    static Answer refusal(int32_t code) {
        Answer answer;
        answer.code = code;
        return answer;
    }
};

TEST_F(LastBloodTest, AClosedEventCountsDownAndOpensByItself) {
    start();
    passHours(57.2 / 60);
    play(R"(tap btn_crown
            tap lastBloodBtn
            expect last_times.min 3
            absent btn_begin_fight
            save last_blood_closed.png
            step 60000
            expect last_times.min 2
            wait btn_begin_fight 130000)");
    // The first request opened the panel, and the second was sent by the countdown when it ran
    // out. The script taps nothing in between.
    EXPECT_EQ(requestCount<CLastBRequestBasicData>(), 2);
}

TEST_F(LastBloodTest, TheCountdownNeitherOpensThePanelNorReconnects) {
    start();
    SLastBBasicDataResp aboutToOpen;
    aboutToOpen.nextTime = 5;
    answerNext<CLastBRequestBasicData>(aboutToOpen);
    play("tap btn_crown\n tap lastBloodBtn\n tap LastBIndex.btn_back");
    // Queued in this order, so the direct request below meets the refusal and the one after it
    // gets another short countdown.
    answerNext<CLastBRequestBasicData>(refusal<SLastBBasicDataResp>(SLastBResponse::FAIL_NO_USER_DATA));
    answerNext<CLastBRequestBasicData>(aboutToOpen);
    LastBloodModule::instance().requestBasicData();
    // The countdown may ask for data while the player is elsewhere, but the answer must not bring
    // the panel up.
    play("step 11000\n absent LastBIndex");
    EXPECT_EQ(requestCount<CLastBRequestBasicData>(), 3);
    // With the link down, thirty seconds must pass without another request, since asking would log
    // the player in again unbidden.
    cutLink();
    play("step 30000");
    EXPECT_EQ(requestCount<CLastBRequestBasicData>(), 3);
}

TEST_F(LastBloodTest, DataThatWereRefusedAreNotAskedForAgainAtOnce) {
    open();
    answerNext<CLastBRequestBasicData>(refusal<SLastBBasicDataResp>(SLastBResponse::FAIL_REWARD_NOT_FOUND));
    cutLink();
    LoginModule::instance().connectServer();
    driver().step(1000);
    // Opening the panel asked once and the login once more. The refusal of the latter must not set
    // off a third.
    EXPECT_EQ(requestCount<CLastBRequestBasicData>(), 2);
}

TEST_F(LastBloodTest, FillingUpCostsThePriceShownAndEndsTheRolls) {
    open();
    SLastBMoraleDataResp kept;
    // The price is what is missing to 100: 100 - 29 = 71. In double arithmetic 0.29 * 100 comes
    // out just below 29, so cutting off the fraction would show 28 and 72.
    kept.buffTotal = 0.29;
    answerNext<CLastBRequestMoraleData>(kept);
    play("tap btn_begin_fight\n expect add_hp +29%\n expect spend_cash 71");
    // The 29% stood only in the prepared answer. After a new login the server's own data count
    // again, and the full price of 100 returns.
    logInAgain();
    play("tap btn_crown\n tap lastBloodBtn\n tap btn_begin_fight\n expect spend_cash 100");
    const int32_t before = user().cash();
    // Filling up also uses all five saves, so no roll can follow.
    play("tap btn_morale_up_fill\n expect hp_line_num 100/100\n expect save_amount 5/5");
    EXPECT_EQ(user().cash(), before - 100);
}

TEST_F(LastBloodTest, MoraleOutlastsALostLinkWithWhateverGotLost) {
    open();
    play(
        "tap btn_begin_fight\n tap btn_morale_up\n wait add_property_mc\n tap btn_save\n expect save_amount "
        "1/5");
    play("tap btn_morale_up\n wait add_property_mc");
    // Held before the save and cut after it, so the server keeps the save while the client never
    // hears of it. The login has to bring 2/5, and the next save must build on that to reach 3/5.
    holdAnswers();
    play("tap btn_save");
    cutLink();
    play("wait PanelCommonConfirm 20000\n yes\n step 3000\n expect save_amount 2/5");
    play("tap btn_morale_up\n wait add_property_mc\n tap btn_save\n expect save_amount 3/5");
    play("tap btn_morale_up_fill\n expect hp_line_num 100/100\n absent PanelCommonConfirm");
}

TEST_F(LastBloodTest, AStartWhoseAnswerGotLostBringsTheIndexAndNoSecondWave) {
    open();
    play("tap btn_begin_fight\n tap btn_next\n wait start_btn");
    holdAnswers();
    play("tap start_btn");
    cutLink();
    play(R"(dialog Unstable network!
            yes
            wait begin_fight_disabled
            absent PanelCommonConfirm
            expect LastBIndex.times 2
            wait btn_begin_fight 10000)");
    EXPECT_EQ(requestCount<CLastBApplyFight>(), 1);

    // A line that was merely idle takes nobody away, and the tap counts.
    play("tap btn_begin_fight\n tap btn_next\n wait start_btn");
    cutLink();
    play("step 3000\n tap start_btn\n dialog applied successfully\n yes\n expect LastBIndex.times 1");
}

TEST_F(LastBloodTest, ReportsCanBeReadAgainRightAfterALogin) {
    open();
    play(R"(tap btn_begin_fight
            tap btn_next
            tap start_btn
            yes
            wait btn_begin_fight 10000
            tap btn_report
            wait LastBBattleReportItem:"Victory".won
            wait LastBBattleReportItem#3)");
    // The login discards what the client held, so the list must be asked for anew rather than be
    // taken as already read.
    logInAgain();
    play("tap btn_crown\n tap lastBloodBtn\n tap btn_report\n wait LastBBattleReportItem#3");
}

TEST_F(LastBloodTest, ARankingWhoseAnswerGotLostIsAskedForAgain) {
    open();
    // The request for the ranking is still open when the link goes. If it went on counting as
    // under way, the second tap on the button would do nothing.
    holdAnswers();
    play("tap btn_rank");
    cutLink();
    play("dialog Unstable network!\n yes\n step 1000\n tap btn_rank\n wait LastBRank.RankingRow#3");
}

TEST_F(LastBloodTest, RefusalsSayWhyAndLeaveAWayOn) {
    // Has to come before open(), which logs the player in with these amounts.
    player().money = player().cash = 0;
    open();
    play(R"(tap btn_report
            dialog Temporarily no battle report
            yes
            tap btn_report
            dialog Temporarily no battle report
            yes
            tap btn_begin_fight
            tap btn_morale_up
            dialog Operation failed
            yes
            tap btn_morale_up
            dialog Operation failed
            yes
            tap btn_morale_up_fill
            dialog Hurry up to recharge)");
    // The button was tapped twice, yet only one request went out: the second dialog comes from the
    // empty list already held. Morale, by contrast, is tried twice to show that a refusal doesn't
    // block its button.
    EXPECT_EQ(requestCount<CLastBRequestRecordList>(), 1);
}

TEST_F(LastBloodTest, OnlyAVipIsOfferedMoreWaves) {
    // Both are needed: no waves left, and no VIP level that would let him buy more.
    player().lbWaveLeft = player().vipLevel = 0;
    open();
    play("tap btn_begin_fight\n dialog quota has been used up");
}

TEST_F(LastBloodTest, OnADeadLineYesterdaysCountSellsNoWave) {
    player().lbWaveLeft = 0;
    open();
    cutLink();
    passUntil(5);
    // The client still holds a count of 0 from the day before. The first tap logs in and only
    // brings the new count of 3; the second goes on to the morale panel without any offer to buy.
    play("tap btn_begin_fight\n expect LastBIndex.times 3\n tap btn_begin_fight\n wait btn_morale_up");
}

TEST_F(LastBloodTest, WhoComesBackSeesWhatADeadLineHasHidden) {
    start();
    passHours(57.2 / 60);
    const std::string comeBack = "tap LastBIndex.btn_back\n tap lastBloodBtn\n ";
    // Leaving and returning on a live link must not disturb the countdown, which still reads 3.
    play("tap btn_crown\n tap lastBloodBtn\n " + comeBack + "expect last_times.min 3");
    cutLink();
    // Four minutes take the countdown past its end, but without a link it stops at 0 and nothing
    // opens. Returning to the panel makes the client log in, and a wave can then be fought.
    play("step 240000\n expect last_times.min 0\n " + comeBack + wave);
}

TEST_F(LastBloodTest, TheOpenListOfRewardsFollowsTheServer) {
    open();
    play(wave + "tap btn_reward\n step 400\n wait BonusItem:\"Blooded\"");
    SLastBBasicDataResp state;
    // The state has to name the event that is running, or the claimed key would not belong to the
    // rewards on show.
    state.eventDataId = LastBloodManager::instance().readFirstEvent()->id;
    state.claimedRewardKeys = {"15_0"};
    // The claim is refused as already received, and the client then asks for the state, which
    // lists the reward as claimed. The row must go while the list stays open.
    answerNext<CLastBGetReward>(refusal<SLastBGetRewardResp>(SLastBResponse::FAIL_REWARD_ALREADY_RECEIVED));
    answerNext<CLastBRequestBasicData>(state);
    play("tap BonusItem:\"Blooded\"\n gone BonusItem:\"Blooded\"");
    passUntil(5);
    // The new day clears what was claimed, so the row returns and counts from 0 of 15 again, still
    // without reopening the list.
    play("expect BonusItem:\"Blooded\" 0/15");
}

TEST_F(LastBloodTest, ARewardThatIsReachedOpensInTheOpenList) {
    open();
    // The list is opened while the wave is still being fought, unlike in the shared script, which
    // first waits for its end. The 8 seconds let the result arrive behind the open list.
    play("tap btn_begin_fight\n tap btn_next\n tap start_btn\n yes\n tap btn_reward\n step 8000");
    play("tap BonusItem:\"Blooded\"\n dialog Reward Result");
}

TEST_F(LastBloodTest, ARefusedReplayEndsItsWaitAndANewDayBringsTheRewardsBack) {
    open();
    play(wave +
         "tap btn_reward\n step 400\n tap BonusItem:\"Blooded\"\n yes\n tap \"Back\"\n tap btn_report");
    // Queued after the report list was asked for, and meant for the replay alone. Once the dialog
    // is confirmed, Back must work, so the wait for the replay has to have ended.
    answerNext<CLastBGetRecord>(refusal<SLastBGetRecordResp>(SLastBResponse::FAIL_RECORD_NO_DATA));
    play(
        "step 400\n tap LastBBattleReportItem#1\n dialog no battle report\n yes\n tap \"Back\"\n wait "
        "LastBIndex");
    passHours(24);
    logInAgain();
    play("tap btn_crown\n tap lastBloodBtn\n tap btn_reward\n expect BonusItem:\"Blooded\" 0/15");
}

}  // namespace
}  // namespace talvek
