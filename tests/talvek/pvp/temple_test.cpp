/*
 * Whole runs through the temple are played on its panels: a floor is fought, its box opened, and
 * the next floor, a revival or a new run follows. The helpers carry a test over a fight, and the
 * checks compare the panel's text and the user's cash before and after. Where a test needs another
 * number of revivals or floors, it changes TempleBloodManager after start() and before enter(), so
 * that the panel opens on the changed data.
 */
#include "talvek/msg/temple.h"

#include <gmock/gmock.h>

#include "talvek/pvp/temple/temple_blood_data.h"
#include "talvek/pvp/temple/temple_blood_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// No screen leads to the temple, so its main road is played from here.
struct TempleTest : tests::GameTest {
    static void enter() { TempleBloodModule::instance().showTemplePanel(); }
    // Starts on the floor's own page and stops at the unopened box, which leaves the opening to
    // the test. The long limit covers a complete fight.
    void winFloor() {
        play("tap \"Challenge\"\n tap btn_confirm\n wait GpuFightPanel\n wait \"Open the box\" 400000");
    }
    // The server's heroes are beginners for this one fight.
    void loseFight() {
        // The strong cards are kept here so that they can be put back. Empty hero slots have no
        // card and are passed over.
        std::map<std::string, SHeroInfo> strong;
        for (const auto& heroId : player().heroSlots) {
            if (heroId.empty()) continue;
            strong[heroId] = hero(heroId);
            hero(heroId) = *sandbox::newHeroCard(heroId, "wei01_01");
        }
        // Unlike winFloor(), this expects "Challenge" to be tapped already. The cards return once
        // the fight panel is up, so later fights are fought at full strength.
        play("tap btn_confirm\n wait GpuFightPanel");
        for (const auto& [heroId, card] : strong) hero(heroId) = card;
        play("wait PanelFightResult 400000\n step 500\n tap PanelFightResult\n wait TempleIndex");
    }
};

TEST_F(TempleTest, AFloorIsWonItsBoxOpenedAndALossCostsARevival) {
    start();
    enter();
    play(R"(expect templeNameMc (1/16)
            wait ChallengeChancesIcon#3
            step 600
            save temple_guards.png
            tap curInfo.rewardsMc
            step 600
            expect curInfo Gold
            save temple_treasure.png
            tap tacticsMc)");
    winFloor();
    // Read while the box is still closed, because the Gold gained from here on is checked below.
    const int32_t cash = user().cash();
    play(R"(save temple_box.png
            tap "Open the box"
            wait "Next floor"
            step 600
            save temple_cards.png
            tap "Next floor"
            expect templeNameMc (2/16)
            wait fire1.OldChanllenge
            wait curInfo
            tap "Challenge"
            tap "Back"
            tap "Challenge"
            step 400
            tap FriendHeroItem#2
            wait hero_friend_txt)");
    EXPECT_EQ(user().cash(), cash + 3);
    loseFight();
    // The third icon may stay while the animation runs and must be gone after it: three chances
    // have become two.
    play("wait ChanllengeChancesAni\n absent ChallengeChancesIcon#4\n step 600\n save temple_revival.png");
    play("gone ChanllengeChancesAni\n absent ChallengeChancesIcon#3\n wait \"Challenge\"");
    // The second floor must survive a new login.
    logInAgain();
    enter();
    play("expect templeNameMc (2/16)\n tap TempleIndex.btn_back\n wait PanelPVPEntrance");
}

TEST_F(TempleTest, WithoutARevivalTheRunEndsAndTheNextIsBought) {
    start();
    // With no revival left, the first loss ends the run.
    TempleBloodManager::instance().resurgenceTimes = 0;
    enter();
    play("tap \"Challenge\"");
    loseFight();
    const int32_t cash = user().cash();
    play(R"(wait ChallengeLose
            step 500
            save temple_failed.png
            tap "New run"
            expect cashNum 20
            tap "Buy a run"
            dialog Are you sure
            yes
            wait "Challenge")");
    EXPECT_EQ(user().cash(), cash - 20);
}

TEST_F(TempleTest, AtMidnightTheNextRunIsFreeAgain) {
    start();
    TempleBloodManager::instance().resurgenceTimes = 0;
    enter();
    play("tap \"Challenge\"");
    loseFight();
    // The question is left open over midnight on purpose. Answering yes afterwards must neither
    // charge the 20 Gold nor stop the free run.
    play("tap \"New run\"\n tap \"Buy a run\"\n dialog Are you sure");
    const int32_t cash = user().cash();
    passUntil(0);
    play("wait \"Challenge\"\n absent \"Buy a run\"\n yes\n step 1000\n wait \"Challenge\"");
    EXPECT_EQ(user().cash(), cash);
}

TEST_F(TempleTest, ABoxWhoseAnswerGotLostIsOpenAfterTheLogin) {
    start();
    enter();
    winFloor();
    // Held from before the tap, the answer is lost with the link although the box was opened.
    // After the reconnect the page must therefore stand on the second floor.
    holdAnswers();
    play("tap \"Open the box\"");
    cutLink();
    play("dialog Unstable network!\n yes\n expect templeNameMc (2/16)\n wait \"Challenge\"");
}

TEST_F(TempleTest, TheLastFloorsBoxEndsTheRun) {
    start();
    // With the higher floors removed, winning the first one completes the temple.
    std::erase_if(TempleBloodManager::instance().mapDesignData,
                  [](const auto& floor) { return floor.second->tInstanceIndex > 1; });
    enter();
    winFloor();
    play("tap \"Open the box\"\n tap \"New run\"\n wait ChallengeWin\n wait \"Buy a run\"");
}

TEST_F(TempleTest, AnEmptyBoxStillLeadsOn) {
    start();
    enter();
    winFloor();
    // This answer names its floor but brings no rewards, and the way to the next floor must be
    // offered all the same.
    SUserGetTempleRewardResponse nothing;
    nothing.instanceId = "floor01";
    answerNext<CUserGetTempleRewardRequest>(nothing);
    play("tap \"Open the box\"\n tap \"Next floor\"\n wait \"Open the box\"");
}

}  // namespace
}  // namespace talvek
