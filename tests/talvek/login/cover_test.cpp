/*
 * Ends a running session in several ways while a panel or a question is open, and checks that the
 * client lands on the cover with that panel gone. The first test walks a table whose rows each
 * open something, end the session by a kick or a pushed message, and log in again. The second
 * checks that a client that was kicked out makes no login of its own accord until the player logs
 * in.
 */
#include "talvek/core/net/tcp_link.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/gm.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::HasSubstr;

// The player's session ends while something lies open above the screen.
struct CoverTest : tests::GameTest {
    auto logins() { return requestCount<CMsgLogin>(); }
};

TEST_F(CoverTest, TheWayBackClosesWhatLiesOpen) {
    playAs("master");
    start();
    const struct {
        const char *what, *open, *gone;
        std::function<void()> end;
        bool isLoggedOut;
    } cases[] = {
        {"a formation, kicked out", "tap PanelHome.battleArrayMc\n step 900", "PanelBattleArray",
         [&] { kick(); }, true},
        {"a choice, new data", "tap PanelHome.battleArrayMc\n step 900", "PanelBattleArray",
         [&] { server().askForNewLogins(); }, false},
        {"a question, the server asks",
         "tap PanelHome.btnCardsBag\n step 800\n tap ListPage.BtnSell\n dialog sell", "PanelCommonConfirm",
         [&] {
             SLoginResponse answer;
             answer.user = account().user;
             answer.loginId = account().name;
             push(answer);
         },
         false},
        {"the account, refused", "tap btn_system\n tap btn_account_binding", "PanelSystem",
         [&] {
             SLoginResponse answer;
             answer.stats = SLoginResponse::VERIFY_FAIL;
             push(answer);
         },
         false},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        play(row.open);
        // An assertion, because a panel that never opened would pass the check for its absence
        // further down.
        ASSERT_TRUE(driver().sees(row.gone));
        row.end();
        driver().step(100);
        // Some endings raise a dialog first and reach the cover only once it is confirmed, others
        // go there at once.
        if (!driver().sees("PanelCover")) {
            driver().step(500);
            driver().tap("PanelCommonConfirm.BtnConfirm");
        }
        EXPECT_TRUE(driver().sees("PanelCover"));
        // The buttons and the start animation must appear together, so a cover that shows one
        // without the other fails.
        EXPECT_EQ(driver().sees("btn_login") || driver().sees("btn_logout"),
                  driver().sees("PanelCover.aniStartGame"))
            << "not while updates are looked for";
        play("wait PanelCover.aniStartGame\n step 600");
        EXPECT_FALSE(driver().sees(row.gone));
        EXPECT_EQ(driver().sees("btn_login"), row.isLoggedOut);
        // The rows share one client, so each has to leave it at home for the next row's taps.
        driver().logIn("master");
        EXPECT_TRUE(driver().sees("PanelHome"));
    }
}

TEST_F(CoverTest, WhoeverWasKickedOutStaysOut) {
    start();
    kick();
    driver().step(600);
    // The first pass ends by confirming the dialog, which brings up the cover for the second pass.
    for (const char* where : {"under the dialog", "at the cover"}) {
        SCOPED_TRACE(where);
        NetMessageHelper::sendMsg(CGmCommand());  // as a timer or a fight in auto mode would
        driver().step(5000);
        EXPECT_EQ(logins(), 0);
        EXPECT_FALSE(driver().sees("ConnectingAnimation"));
        if (driver().sees("PanelCommonConfirm")) {
            EXPECT_THAT(driver().dialog(), HasSubstr("someone else"));
            play("save kicked_out.png\n yes\n save back_at_the_cover.png");
        }
    }
    driver().logIn("practice");
    // Both commands must have been dropped, not kept back and sent with this login.
    EXPECT_EQ(requestCount<CGmCommand>(), 0);
}

}  // namespace
}  // namespace talvek
