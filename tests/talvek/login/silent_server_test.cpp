#include "talvek/battle/fight_screen.h"
#include "talvek/msg/battle.h"
#include "talvek/msg/inpour.h"
#include "talvek/msg/mail.h"
#include "talvek/msg/skill.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// A server that is well, but never answers one kind of request. Each login would ask it again.
struct Question {
    const char* name;
    std::int32_t unanswered;
    const char* before;
    const char* tap;  // asks it
    const char* wayHome;

    friend void PrintTo(const Question& question, std::ostream* out) { *out << question.name; }
};

constexpr const char* intoBattle =
    "tap btn_battle\n step 400\n scroll PanelBattle BattleListItem:\"The Salt Road\"\n"
    "tap BattleListItem:\"The Salt Road\"\n step 600\n tap BattleSubListItem#1\n step 400\n"
    "tap FriendHeroItem#1\n step 400\n tap hot_area_left\n tap start_btn\n wait ButtonGo 90000";

const Question questions[] = {
    {"ThePageThatAsksAgain", CMailListRequest().msgNum, "tap btnReward", "tap PanelBonus.mouse2",
     "tap PanelBonus.BtnBack"},
    {"ThePageThatIsOpenedAnew", CLeaderSkillUserDataRequest().msgNum, "tap btnHeroSkill", "tap mouse1",
     "tap PanelLeaderSkill.btn_back"},
    {"ThePurchaseWithoutACredit", CGoogleplayUncompletePurchase().msgNum,
     "tap UIMainBottom.\"Mall\"\n tap inpourBtn\n step 500\n tap InpourUIItem#1", "yes",
     "tap UIMainBottom.btn_home"},
    {"TheNextWave", CNewBattle().msgNum, intoBattle, "tap ButtonGo", "tap UIMainBottom.btn_home"},
};

struct SilentServerTest : tests::GameTest, testing::WithParamInterface<Question> {
    static constexpr double longEnough = 25'000;  // for the server's time-out, and what follows it

    void askInVain() {
        playAs("master");
        start();
        play(GetParam().before);
        server().ignored = {GetParam().unanswered};
        play(GetParam().tap);
    }
    // Confirms that the line is bad. The game logs in again.
    void comeBack() {
        play("dialog Unstable network\n yes");
        driver().step(longEnough);
    }
    void expectHome() {
        EXPECT_FALSE(driver().sees("PanelCommonConfirm")) << driver().text("PanelCommonConfirm");
        EXPECT_FALSE(driver().sees("ConnectingAnimation"));
        EXPECT_FALSE(FightScreen::instance().isOn());
        if (!driver().sees("PanelHome")) play(GetParam().wayHome);
        play("wait PanelHome");
    }
};

TEST_P(SilentServerTest, LetsThePlayerGo) {
    askInVain();
    driver().step(longEnough);
    comeBack();
    if (driver().sees("PanelCommonConfirm")) comeBack();
    expectHome();
    playerMayDiffer();
}

// Neither a cut line nor a device that slept is a silent server.
struct SilentServerBattleTest : tests::GameTest {};

TEST_F(SilentServerBattleTest, TheBattleGoesOnHoweverLongThePlayerWasAway) {
    playAs("master");
    start();
    play(intoBattle);
    for (const bool isCut : {true, false}) {
        SCOPED_TRACE(isCut ? "cut" : "asleep");
        play("wait ButtonGo 90000");
        server().ignored = {CNewBattle().msgNum};
        cutLink();
        play("tap ButtonGo");  // the login asks for the wave, too
        driver().step(15'000);
        if (isCut) cutLink();
        server().ignored.clear();
        passHours(3);
        play("dialog Unstable network\n yes\n step 3000");
        EXPECT_TRUE(FightScreen::instance().isShown());
        EXPECT_FALSE(FightScreen::instance().isBetweenWaves());
    }
    playerMayDiffer();
}

// An open order or battle is asked about again by the first login of the next run.
struct SilentServerAfterRestartTest : SilentServerTest {};

TEST_P(SilentServerAfterRestartTest, LetsThePlayerIn) {
    askInVain();
    driver().step(1000);
    relaunch();
    server().ignored = {GetParam().unanswered};
    play("wait PanelCover.aniStartGame 30000\n tap PanelCover.hit");
    driver().step(longEnough);
    if (driver().sees("PanelCommonConfirm")) comeBack();
    if (driver().sees("PanelSystemAnnouncement")) play("tap PanelSystemAnnouncement.btn_confirm");
    expectHome();
    playerMayDiffer();
}

constexpr auto nameOf = [](const auto& info) { return info.param.name; };
INSTANTIATE_TEST_SUITE_P(, SilentServerTest, testing::ValuesIn(questions), nameOf);
INSTANTIATE_TEST_SUITE_P(, SilentServerAfterRestartTest,
                         testing::ValuesIn(std::prev(std::end(questions), 2), std::end(questions)), nameOf);

}  // namespace
}  // namespace talvek
