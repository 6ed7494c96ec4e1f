/*
 * Brings a player into a fight, or to the moment before or after one, breaks off his login there,
 * and checks that taps alone lead him home. Each entry of fights is a test of its own, and
 * LeavesAWayOn runs through all the interruptions for it. After each one the saved player is
 * restored and logged in again, so that the next starts from the same state. FightScreenTest
 * checks the fight screen's own rules: an ending that is reported despite an error, and waiting
 * time that counts per wave.
 */
#include <gmock/gmock.h>

#include "sandbox/fight.h"
#include "sandbox/random_team.h"
#include "stage/random.h"
#include "stage/stage.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/battle/instance_data.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/arena.h"
#include "talvek/msg/battle.h"
#include "talvek/msg/boss.h"
#include "talvek/msg/friend.h"
#include "talvek/msg/last_blood.h"
#include "talvek/msg/login.h"
#include "talvek/msg/mail.h"
#include "talvek/pvp/temple/temple_blood_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Declared ahead because the two types need each other: Fight takes the test as an argument, and
// the test has Fight as its parameter.
struct InterruptedFightTest;

// A way from the home screen into a fight, or to what comes before and after one.
struct Fight {
    const char* name;
    // A plain function pointer, so the lambdas in fights cannot capture anything and get all they
    // need from the test.
    void (*enter)(InterruptedFightTest&);

    // Lets GoogleTest print the name instead of the bytes of the struct.
    friend void PrintTo(const Fight& fight, std::ostream* out) { *out << fight.name; }
};

// Whatever ends a login there, the player taps on to the home screen, gets what he asks for, and is the same
// on both sides.
struct InterruptedFightTest : tests::GameTest, testing::WithParamInterface<Fight> {
    void openFormation() {
        play("tap btn_battle\n step 400\n scroll PanelBattle BattleListItem:\"The Salt Road\"");
        play("tap BattleListItem:\"The Salt Road\"\n step 600");
        play("tap BattleSubListItem#1\n step 400\n tap FriendHeroItem#1\n step 400");
    }
    void startBattle(const std::string& mode) {
        openFormation();
        play("tap " + mode + "\n tap start_btn\n wait GpuFightPanel");
    }
    template <class FightRecord>
    void replay(FightRecord record = {}) {
        // Both teams come from one generator with a fixed seed, so every run shows the same fight.
        // It is computed here and pushed to the client as if the server had sent the record.
        stage::Random random;
        random.seed(1);
        const auto own = sandbox::randomTeam(random, 5);
        sandbox::fight(own, sandbox::randomTeam(random, 5), 1).fill(record);
        push(record);
        play("wait GpuFightPanel");
    }

    void tapHome();
    void interruptAnd(const std::string& how, const std::function<void()>& interrupt);

    // The player in serialised form. Reading it back gives a new object each time, so no
    // interruption inherits the changes of another.
    stage::Bytes asHeWas_;
};

// What stands first here is what a player would tap first.
constexpr const char* waysOn[] = {
    "PanelCommonConfirm.BtnConfirm",
    "PanelCommonConfirm.BtnBack",
    "LoginBonusListPanel.btn_close",
    "PanelSystemAnnouncement.btn_confirm",
    "ButtonGo",
    "PanelFightResult.add_friend_ani.info.btn_cancel",
    "PanelFightResult",
    "ArenaFightResult.btn_leave",
    "UIMainBottom.btn_home",
    "btn_back",
    "BtnBack",
};

// By taps alone, to the home screen. There he asks for something, so that he has to be logged in.
void InterruptedFightTest::tapHome() {
    const double begun = stage::World::current().get<stage::Clock>().milliseconds();
    // Seeing the home screen is not enough: the server must also hold a session for the account,
    // or the client might be standing there without a login.
    while (!driver().canTap("PanelHome.btnLevelup") || !server().findSession(account())) {
        // Fifteen minutes on the stage's clock. The tree in the message shows where he was stuck.
        if (stage::World::current().get<stage::Clock>().milliseconds() - begun > 900'000)
            throw stage::Driver::Failure("There is no way on from\n" + driver().tree("", 6));
        if (driver().canTap("PanelCover.btnSelect") || driver().canTap("PanelCover.btn_login")) {
            EXPECT_FALSE(FightScreen::instance().isOn());
            driver().logIn(account().name);
        }
        // On a dead line the home screen may look normal. A request makes the client notice and
        // log in again, which ends the loop.
        if (driver().canTap("PanelHome.btnLevelup")) NetMessageHelper::sendMsg(CMailListRequest());
        const auto way =
            std::ranges::find_if(waysOn, [&](const char* path) { return driver().canTap(path); });
        // Takes the first entry that can be tapped, so dialogs go before the panels beneath them.
        // With nothing to tap, more time passes before the next look.
        if (way != std::end(waysOn)) driver().tap(*way);
        driver().step(way == std::end(waysOn) ? 2000 : 700);
    }
}

void InterruptedFightTest::interruptAnd(const std::string& how, const std::function<void()>& interrupt) {
    // A failure skips the restoring below, so the interruptions after it would start from a spoilt
    // player and are left out.
    if (HasFailure()) return;
    SCOPED_TRACE(how);
    try {
        GetParam().enter(*this);
        interrupt();
        tapHome();
        EXPECT_FALSE(FightScreen::instance().isOn());
        // Compares the player on the server with the one the client holds.
        checkPlayer(server(), driver());
    } catch (const stage::Driver::Failure& failure) {
        FAIL() << failure.what();
    }
    // The next one finds the player as he was.
    account().user = AMFSerializer::deserialize(asHeWas_).record<SUserInfo>();
    // What the server remembers beside the player has to go too. The login comes last, as it
    // brings the restored state to the client.
    account().memories.clear();
    driver().logInAgain();
}

// The names become parts of the test names, so each must be unique and made of letters, digits or
// underscores.
const Fight fights[] = {
    {"BetweenWaves",
     [](auto& test) {
         test.startBattle("hot_area_left");
         test.play("wait ButtonGo 90000");
     }},
    {"InAWave",
     [](auto& test) {
         test.startBattle("hot_area_left");
         test.play("step 3000");
     }},
    {"InTheLastWave",
     [](auto& test) {
         // Cut down to a single wave, the stage's first wave is also its last.
         InstanceManager::instance().mapDesignData.at("CP001")->instanceList.back()->monsterGroups.resize(1);
         test.startBattle("hot_area_left");
         test.play("step 3000");
     }},
    {"InAutoMode",
     [](auto& test) {
         test.startBattle("hot_area_middle");
         test.play("step 3000");
     }},
    {"InTheArena",
     [](auto& test) {
         test.play("tap btn_crown\n tap arenaBtn\n step 500\n tap ArenaMapItem#2.playerMc");
         test.play("tap btn_start_fight\n wait GpuFightPanel\n step 2000");
     }},
    {"WithABoss", [](auto& test) { test.template replay<SBossFightRecord>(); }},
    {"InTheLastBlood",
     [](auto& test) {
         SLastBGetRecordResp record;
         // The details hang on a pointer, so they are created before replay() fills the record.
         record.info = std::make_shared<SLastBFightResultInfo>();
         test.replay(record);
     }},
    {"InTheTemple",
     [](auto& test) {
         test.play("tap btn_crown\n wait PanelPVPEntrance");
         TempleBloodModule::instance().showTemplePanel();
         test.play("tap \"Challenge\"\n tap btn_confirm\n wait GpuFightPanel\n step 2000");
     }},
    {"WithAFriend",
     [](auto& test) {
         SFriendsPkResponse fight;
         fight.pkInfo = std::make_shared<SFriendsPKInfo>();
         test.replay(fight);
     }},
    {"InAReplay", [](auto& test) { test.template replay<SArenaFightRecord>(); }},
    {"WhenAskedFor",
     [](auto& test) {
         test.openFormation();
         // The request for the battle gets no answer, so the interruption falls between asking and
         // fighting.
         test.template ignoreNext<CNewBattle>();
         test.play("tap start_btn\n step 200");
     }},
    {"OnTheResult",
     [](auto& test) {
         test.openFormation();
         test.play("tap hot_area_right\n tap start_btn\n wait PanelFightResult\n step 300");
     }},
    {"InTheFormation", [](auto& test) { test.openFormation(); }},
    {"OnTheArenasResult",
     [](auto& test) {
         test.play("tap btn_crown\n tap arenaBtn\n step 500\n tap ArenaMapItem#2.playerMc");
         // An arena fight runs to its end without a tap, hence the long limit.
         test.play("tap btn_start_fight\n wait ArenaFightResult.btn_leave 600000");
     }},
    {"InTheSweep",
     [](auto& test) {
         test.play("tap btn_battle\n tap btnHero\n tap sweepAwayMc\n step 400");
         test.play("tap BattleSweepAwayListItem:\"0/\"\n tap BattleSweepAwaySubListItem#1");
         test.play("tap BtnBattleSweepAway\n step 500");
     }},
};

TEST_P(InterruptedFightTest, LeavesAWayOn) {
    playAs("master");
    // Saved before the login, so that the copy is free of anything that start() changes.
    asHeWas_ = AMFSerializer::serialize(player());
    start();
    interruptAnd("kicked out", [&] { kick(); });
    // Forty seconds without a tap, in which the client has to stand whatever comes up until he
    // returns.
    interruptAnd("kicked out while he looks away", [&] { kick(), driver().step(40'000); });
    interruptAnd("new data", [&] { server().askForNewLogins(); });
    interruptAnd("sent back to the cover", [&] { cutLinkAndAnswerLogin(SLoginResponse::SUCCESS); });
    interruptAnd("the link is cut", [&] { cutLink(); });
    // Eight refusals, from -1 to -8, each of which must leave a way on.
    for (std::int32_t status = -1; status >= -8; --status)
        interruptAnd("refused with " + std::to_string(status), [&] { cutLinkAndAnswerLogin(status); });
}

struct FightScreenTest : tests::GameTest {};

TEST_F(FightScreenTest, APageThatCannotBeDrawnCostsNoFightItsEnd) {
    start();
    expectComplaint("no such page");
    bool isTold = false;
    auto& fights = FightScreen::instance();
    fights.ask(CMailListRequest(), FightScreen::Kind::single,
               {this, "ended", [&](FightScreen::Ending) { isTold = true; }});
    // This callback throws when the fight is over. The complaint is expected, and the ending must
    // still reach the one who asked for the fight.
    fights.whenOver({this, "draw", [] { throw std::runtime_error("no such page"); }});
    fights.leave();
    EXPECT_TRUE(isTold);
}

TEST_F(FightScreenTest, EachWaveOfABattleThatIsNotShownMayTakeItsTime) {
    start();
    auto& fights = FightScreen::instance();
    for (int wave = 0; wave < 3; ++wave) {
        // Nothing answers, so each round waits 10 seconds in full. The third begins 20 seconds
        // after the first, and the waiting sign must still be there: the time counts from each
        // request, not from the start of the battle.
        ignoreNext<CMailListRequest>();
        fights.ask(CMailListRequest(), FightScreen::Kind::campaign);
        driver().step(10'000);
        EXPECT_TRUE(driver().sees("ConnectingAnimation"));
    }
    // Leaving also ends the wait for an answer that has not come.
    fights.leave();
    EXPECT_FALSE(driver().sees("ConnectingAnimation"));
}

// With an empty prefix the tests are called by suite, test and the fight's name alone.
INSTANTIATE_TEST_SUITE_P(, InterruptedFightTest, testing::ValuesIn(fights),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace talvek
