/*
 * Checks that a login made behind the player's back neither loses, repeats nor takes back what was
 * under way. The tests hold back or ignore single answers, cut the link or start a login by hand,
 * and then compare what the client shows with what the server knows.
 */
#include "sandbox/player.h"
#include "talvek/guide/guide_module.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/guide.h"
#include "talvek/msg/rank.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// The player stays where he is while the client logs in behind his back.
struct ReconnectionTest : tests::GameTest {
    // Cutting the link first forces a new connection, whereas a bare connectServer() logs in over
    // the line that is still open.
    void reconnect() {
        cutLink();
        LoginModule::instance().connectServer();
        driver().step(300);
    }
};

TEST_F(ReconnectionTest, ABattleThatHasBegunUnheardGoesOn) {
    start();
    play("tap btn_battle\n step 400\n tap BattleListItem:\"The Salt Road\"\n step 600");
    play("tap BattleSubListItem#1\n step 400\n tap FriendHeroItem#1\n step 400\n tap hot_area_left");
    const int energy = player().energy;
    // The server handles the start and takes the energy, but the client hears nothing of it before
    // the link is cut.
    holdAnswers();
    play("tap start_btn\n step 500");
    const int paid = energy - player().energy;
    // Proves that the battle had begun on the server. Without it, the comparison after the
    // reconnection could pass with nothing paid at all.
    EXPECT_GT(paid, 0);
    cutLink();
    play("dialog Unstable network!\n yes\n wait GpuFightPanel 5000");
    EXPECT_EQ(energy - player().energy, paid) << "once";
    playerMayDiffer();  // what the lost wave has brought comes with the next login
}

TEST_F(ReconnectionTest, NewDataCanBeAcceptedWhileTheClientTriesToReconnect) {
    start();
    // The sign is put up by hand, as it would be during an attempt, and must not keep the player
    // from answering the question.
    UIMain::instance().showConnectingAnimation();
    LoginModule::instance().askToLogInAgain();
    play("yes\n wait PanelCover");
}

TEST_F(ReconnectionTest, TheWayToTheCoverEndsTheAttemptAndItsSign) {
    start();
    cutLink();
    LoginModule::instance().connectServer();
    // Makes sure that an attempt is under way, so that its absence at the cover means something.
    EXPECT_TRUE(driver().sees("ConnectingAnimation"));
    LoginModule::instance().returnToCover();
    play("wait PanelCover.aniStartGame\n absent ConnectingAnimation");
}

// As after a battle of which the client has missed a part.
TEST_F(ReconnectionTest, ALoginOverTheOpenLineTakesNothingBack) {
    start();
    play("tap btnOfficialRank\n step 800");
    holdAnswers();
    // This login goes out before the guide step, so its answer still holds the older state. When
    // it is released, it must not undo step 3.
    LoginModule::instance().connectServer();
    GuideModule::instance().sendMsg("step_check", 3);
    // The patrol is never answered, so the finished login must not take away the sign that belongs
    // to it.
    ignoreNext<CRankPatrolRequest>();
    play("tap btn_parade\n step 500");
    releaseAnswers();
    driver().step(500);
    EXPECT_EQ(user().guideStep["step_check"], 3);
    EXPECT_TRUE(driver().sees("ConnectingAnimation")) << "he still waits for the patrol";

    holdAnswers();
    LoginModule::instance().connectServer();
    // Step 4 is lost on the way, so after a real reconnection the client has to fall back to the
    // server's 3.
    ignoreNext<CGuideStepRequest>();
    GuideModule::instance().sendMsg("step_check", 4);
    reconnect();
    EXPECT_EQ(user().guideStep["step_check"], 3) << "the server has never heard of the other";
}

TEST_F(ReconnectionTest, TheEnergyKeepsInStepWithTheServers) {
    start();
    // Several cuts in a row let a small error in each login add up until it shows.
    for (int cut = 0; cut < 3; ++cut) {
        driver().step(700);
        reconnect();
        // Read before the server brings its own count up to date, so that both values belong to
        // the same moment.
        const int seconds = user().energyRecTime;
        server().players();  // which counts their energy
        EXPECT_EQ(seconds, player().energyRecTime);
    }
}

}  // namespace
}  // namespace talvek
