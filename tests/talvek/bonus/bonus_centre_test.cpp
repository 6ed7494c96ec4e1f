/*
 * Plays the reward page through scripted taps and checks what the home badge shows, which lines a
 * claim asks for and where the player ends up. Tests shape the player's record before start(),
 * then compare the requests sent and the state of user() with what they expect. Several replace
 * the loaded goals with a small set of their own, which works only after start(). Answers can be
 * forged, held back or cut off to reach refusals, late credits and logins in the middle of a
 * visit.
 */
#include <gmock/gmock.h>

#include "talvek/bonus/bonus_module.h"
#include "talvek/msg/premium.h"
#include "talvek/msg/system.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The helpers read the badge and the last claim, and build goals whose number and contents are
// known exactly.
struct BonusCentreTest : tests::GameTest {
    int homeBadge() { return std::stoi(driver().text("PanelHome.RewardTitleText")); }
    // Gives each line of the most recent claim as "bonusId/subId", in the order sent. Earlier
    // claims aren't included, so a test has to read this before the next claim goes out.
    std::vector<std::string> claimedLines() {
        std::vector<std::string> lines;
        for (const auto& line : lastRequest<CBonusRequest>().requestInfoList)
            lines.push_back(line->bonusId + "/" + line->subId);
        return lines;
    }
    // In place of all goals: one that is reached, with these lines.
    static void offerOnly(const std::vector<std::shared_ptr<BonusContentData>>& lines) {
        // The chained assignment empties the shared manager and binds the reference to it, not to
        // a copy. Goals of other kinds go as well, so only the given lines can be counted.
        auto& manager = BonusManager::instance() = {};
        auto& bonus = *(manager.mapLevelBonus["all"] = std::make_shared<BonusLevelData>());
        bonus.id = "all";
        bonus.level = 1;
        bonus.bonus = lines;
        // The goals were swapped behind the page's back, so the badge amount has to be worked out
        // again.
        BonusModule::instance().initPanelHomeBonusAmount();
    }
    // The caller picks the reward by naming a field, which gets 5. Ids start at 100 to keep three
    // digits, so line(3, ...) becomes "103" and text order equals number order.
    static std::shared_ptr<BonusContentData> line(int number, int32_t BonusContentData::* gives) {
        auto made = std::make_shared<BonusContentData>();
        made->id = std::to_string(100 + number);
        (*made).*gives = 5;
        return made;
    }
};

TEST_F(BonusCentreTest, TheHomeBadgeAddsGoalsGiftsAndLettersAndFallsWithEach) {
    // Reached invitation tiers count in the badge too; without invitees they add nothing to the
    // sum below.
    player().inviteeUsers.clear();
    start();
    offerOnly({line(1, &BonusContentData::money), line(2, &BonusContentData::cash)});
    // Two goals, two gifts and two letters make 6. One goal claimed leaves 5, claiming both gifts
    // at once leaves 3, and one letter leaves 2: a goal and a letter.
    EXPECT_EQ(homeBadge(), 2 + 2 + 2);
    play("tap PanelHome.btnReward\n step 600\n tap BonusItem#1\n yes\n tap BtnBack");
    EXPECT_EQ(homeBadge(), 5);
    play("tap PanelHome.btnReward\n tap mouse1\n tap BtnReceiveAllBonus\n yes\n tap BtnBack");
    EXPECT_EQ(homeBadge(), 3);
    play(
        "tap PanelHome.btnReward\n tap mouse2\n step 600\n tap MailItem#1\n step 600\n tap closeBtn\n step "
        "600");
    play("tap mouse0\n tap BtnBack");
    EXPECT_EQ(homeBadge(), 2);
}

TEST_F(BonusCentreTest, TheHomeBadgeCountsAGiftThatWasIssuedBeforeTheLogin) {
    start();
    const int before = homeBadge();
    // The gift is issued while the player is online, and the relogin has to bring it into the
    // count.
    play("gm premium 200\n dialog Log in the game again\n yes\n relogin");
    EXPECT_EQ(homeBadge(), before + 1);
}

TEST_F(BonusCentreTest, ClaimAllTakesTwentyLinesAndLeavesEnergyToThePlayer) {
    start();
    std::vector<std::shared_ptr<BonusContentData>> lines;
    for (int number = 0; number < 25; ++number)
        lines.push_back(line(number, number < 3 ? &BonusContentData::energy : &BonusContentData::money));
    offerOnly(lines);
    play("tap PanelHome.btnReward\n tap BtnReceiveAllBonus\n yes");
    const auto first = claimedLines();
    ASSERT_EQ(first.size(), 20);
    // The three energy lines are passed over, so the first claim runs from 103 to 122 and the
    // second gets the two that remain.
    EXPECT_EQ(first.front(), "all/103");
    play("tap BtnReceiveAllBonus\n yes");
    EXPECT_THAT(claimedLines(), ElementsAre("all/123", "all/124"));
    // Only energy is left now. The button answers with a hint and sends nothing, so the request
    // count stays at 2.
    play("tap BtnReceiveAllBonus\n toast line by line");
    EXPECT_EQ(requestCount<CBonusRequest>(), 2);
    // An energy line can still be claimed by tapping it, which is how the hint tells the player to
    // do it.
    play("step 600\n tap BonusItem#1\n dialog Reward Result\n yes");
    EXPECT_THAT(claimedLines(), ElementsAre("all/100"));
}

// The server works the goals out by itself, so this also shows that both agree on each kind.
TEST_F(BonusCentreTest, TheMasterClaimsGoalsOfEveryKindUntilNoneIsLeft) {
    playAs("master");
    const double now = server().clock.now();
    // Both purchases lie just before the server's present time, so their daily bonuses are running
    // now and still run a day later.
    player().inpourData->lastMonthlyInpourTime = player().inpourData->lastLegendBoxBuyTime = now - 1000;
    // 6 + 4 makes the ten draws for draw10; neither lottery reaches them alone.
    player().bonusData->lotteryTimes = {{"lottery02", 6}, {"lottery03", 4}};
    player().reviewRewards = {"googleplay_en"};
    start();
    play("tap PanelHome.btnReward\n step 600\n tap BonusItem:\"Three in blue\"\n yes");
    // One request has gone out already, so round 1 should bring the count to 2. If the count still
    // equals the round's number, the tap sent nothing and no goal is left. The bound of 20 stops a
    // page that never runs dry.
    for (int claims = 1; claims < 20; ++claims) {
        play("tap BtnReceiveAllBonus\n step 1000");
        if (requestCount<CBonusRequest>() == claims) break;
        // A set per type folds several lines of one bonus into one entry, so a size above 1 means
        // that two bonuses of the same type were asked for together.
        std::map<int32_t, std::set<std::string>> askedFor;
        for (const auto& line : lastRequest<CBonusRequest>().requestInfoList)
            askedFor[line->type].insert(line->bonusId);
        for (const auto& [type, bonuses] : askedFor)
            EXPECT_EQ(bonuses.size(), 1) << "the page lists one bonus of type " << type;
        play("dialog Reward Result\n yes");
    }
    for (const char* id :
         {"month", "legend", "level60", "hero06", "team05", "chapter01", "draw10", "opening", "review"})
        EXPECT_TRUE(user().bonusData.receiveBonusIdList.contains(id)) << id;

    play("tap BtnBack");
    passHours(24);
    playerMayDiffer("bonusData");  // the client hears of the new day at its next login
    logInAgain();
    play("tap PanelHome.btnReward\n tap BtnReceiveAllBonus");
    // After a day only the two bonuses that are paid daily come back; the goals claimed above must
    // not.
    EXPECT_THAT(claimedLines(), ElementsAre("month/1", "legend/1"));
}

TEST_F(BonusCentreTest, AGoalThatIsNotMetShowsItsProgressAndTakesNoTap) {
    player().bonusData->receiveBonusIdList = {{"level30", {"1", "2"}}};
    playerMayDiffer("bonusData");  // the client adds the levels before it
    start();
    play("tap PanelHome.btnReward\n scroll PanelBonus BonusItem:\"Level 45\"");
    // The player stands at level 30, so the row reads 30/45. The tap must not even send a request
    // for the server to refuse.
    play("expect BonusItem:\"Level 45\" 30/45\n step 600\n tap BonusItem:\"Level 45\"");
    EXPECT_EQ(requestCount<CBonusRequest>(), 0);
}

TEST_F(BonusCentreTest, OnlyAReachedGoalLeadsBackToTheFirstTab) {
    // One level short of the level30 goal, so the level update below finds nothing newly reached.
    player().level = 29;
    start();
    play("tap PanelHome.btnReward\n tap mouse1\n step 600");
    // None of these three updates meets a goal, so the gift tab has to stay open. CP001 below does
    // meet one, and the page turns to the goals.
    BonusModule::instance().updateBonusState(BonusManager::BONUS_TYPE_LEVEL);
    BonusModule::instance().updateBonusState(BonusManager::BONUS_TYPE_INST, "CP005");
    BonusModule::instance().updateBonusStateOnCashLottery();
    EXPECT_TRUE(driver().sees("BonusItem:\"Tea for the Road\""));
    BonusModule::instance().updateBonusState(BonusManager::BONUS_TYPE_INST, "CP001");
    play("wait BonusItem:\"Level 5\"");
}

TEST_F(BonusCentreTest, AFirstRedHeroRaisesTheBadge) {
    // With the goal before it already claimed, the new hero adds exactly one to the badge.
    player().bonusData->receiveBonusIdList = {{"hero05", {"1"}}};
    start();
    const int before = homeBadge();
    RewardData hero;
    hero.rewardID = "wei12_06";
    user().addRewardData(hero, 1, "gift");
    EXPECT_EQ(homeBadge(), before + 1);
    // The hero was added to user() directly, without the server, so the two records no longer
    // agree.
    playerMayDiffer();
}

// He has cards of the quality that he is still to recruit.
TEST_F(BonusCentreTest, ALoginLeavesThePlayerAtHisMail) {
    hero("h4").dataId = "wei04_03";
    player().bonusData->receiveBonusIdList["hero04"] = {"1"};
    start();
    play("tap PanelHome.btnReward\n tap mouse2\n step 600");
    // The tap on the letter now has to go through a new login. That login finds a goal for this
    // hero, yet the mail tab must stay in front.
    cutLink();
    play("tap MailItem#1\n step 3000\n tap closeBtn\n wait MailItem");
}

TEST_F(BonusCentreTest, RefusalsSayWhy) {
    start();
    play("tap PanelHome.btnReward");
    // The first pair is spelled out because the element type can't be deduced from the bare braces
    // after it.
    for (const auto& [code, reason] : {std::pair{-1, "Repeated Claiming"},
                                       {-2, "Unsatisfied Claim Condition"},
                                       {-7, "Processing Failed"}}) {
        SBonusError error;
        error.code = code;
        // The forged answer serves one request and credits nothing, so the same row is there to be
        // tapped in the next round.
        answerNext<CBonusRequest>(error);
        play("step 600\n tap BonusItem#1");
        EXPECT_THAT(driver().dialog(), HasSubstr(std::string("Failed to claim rewards: ") + reason));
        play("yes");
    }
    // Set after start(), so the client still offers the gift and the server itself refuses it. The
    // list is cleared at the end to bring both records together again.
    player().premiumData->receivePremiumIdList["welcome"] = {"tea"};
    play("tap mouse1\n tap BtnReceiveAllBonus\n dialog Repeated Claiming\n yes");
    player().premiumData->receivePremiumIdList.clear();
}

TEST_F(BonusCentreTest, AClaimedGoalIsGoneWhateverDialogComes) {
    start();
    play("tap PanelHome.btnReward\n step 600\n tap BonusItem:\"Reach level 5\"\n dialog Reward Result");
    // Another dialog arrives while the result is still open. The claimed row must go even so.
    push(SSystemCommonConfirm());
    play("yes\n step 600\n absent BonusItem:\"Reach level 5\"");
}

TEST_F(BonusCentreTest, AClaimLeavesTheListWhereItWasScrolledTo) {
    start();
    std::vector<std::shared_ptr<BonusContentData>> lines;
    for (int number = 0; number < 25; ++number) lines.push_back(line(number, &BonusContentData::money));
    offerOnly(lines);
    play("tap PanelHome.btnReward\n step 600\n drag 320 700 320 450 600\n step 2000");
    // Measures the second row afresh at each call. It stands above the third row, which is
    // claimed, so taking that one out doesn't move it by itself; a change would mean that the list
    // had jumped.
    const auto top = [this] { return driver().node("BonusItem#2").toStage({0, 0}).y; };
    const double scrolled = top();
    play("tap BonusItem#3\n dialog Reward Result\n yes\n step 1000");
    EXPECT_EQ(top(), scrolled);
}

TEST_F(BonusCentreTest, ALateAnswerIsCreditedAndLeavesThePlayerWhereHeIs) {
    start();
    const auto money = user().money();
    // Answers are held before the tap, so the player is already home when the claim is granted.
    // The result must appear there, and the money must still arrive.
    holdAnswers();
    play("tap PanelHome.btnReward\n step 600\n tap BonusItem:\"Reach level 5\"");
    BonusModule::instance().onUIBackHome();
    releaseAnswers();
    play("dialog Reward Result\n yes\n wait PanelHome");
    EXPECT_EQ(user().money(), money + 5000);
}

TEST_F(BonusCentreTest, AnotherPlayerDoesNotInheritAFirstLoginBonus) {
    // This account's first login lies far in the past. The other player looks at the bonus first,
    // so anything the client kept from him would show up here.
    account("master").user->platformFirstLoginTime["googleplay_en"] = 1000;
    start();
    play("tap PanelHome.btnReward\n expect PanelBonus Opening days\n tap BtnBack");
    logInAs("master");
    play("tap PanelHome.btnReward\n absent BonusItem:\"Opening days\"");
}

}  // namespace
}  // namespace talvek
