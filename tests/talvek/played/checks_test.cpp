/*
 * Breaks the checks of the played tests on purpose and expects them to notice. One group provokes
 * complaints and differences between the client's user() and the server's player(), and catches
 * the resulting failure with EXPECT_NONFATAL_FAILURE, which wants exactly one. The other uses the
 * tools for time, logins, forged answers and a second player, and shows that client and server
 * agree afterwards. Differences made here must be excused with playerMayDiffer or overwritten by a
 * login before the test ends.
 */
#include <gtest/gtest-spi.h>
#include <nlohmann/json.hpp>

#include "stage/errors.h"
#include "stage/symbols.h"
#include "talvek/core/data/record_json.h"
#include "talvek/game/game_main.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/gm.h"
#include "talvek/msg/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"
#include "tests/support/other_player.h"
#include "tests/support/player_check.h"

// All played tests rely on these checks, so each is shown to fail.
namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct ChecksTest : tests::GameTest {
    void exchange() { play("drag heroSlots.slot0 heroSlots.slot4\n step 300"); }
};

TEST_F(ChecksTest, EveryKindOfComplaintFailsATest) {
    start();
    auto& world = stage::World::current();
    // Each text must occur in the failure that its fault causes.
    const std::pair<const char*, std::function<void()>> faults[] = {
        {"btnMisspelt",
         [&] {
             // Run under guard, as a handler is, so that the error becomes a complaint and doesn't
             // end the test.
             world.get<stage::Errors>().guard("a handler", [] { UIMain::instance().child("btnMisspelt"); });
         }},
        {"Nobody hears event_lost", [] { UIMain::instance().invokeCallback(DisplayEvent("event_lost")); }},
        {"has no handler", [] { GameMain::instance().link().sendMsg(SGmCommandResult()); }},
        {"NO_SUCH_KEY", [] { StringTable::inst().getStr("NO_SUCH_KEY"); }},
        {"NoSuchSymbol", [&] { world.get<stage::Symbols>().create("NoSuchSymbol"); }},
        {"never said", [&] { expectComplaint("never said"); }},
    };
    for (const auto& [told, commit] : faults) {
        commit();
        driver().step(50);
        // Has to use up the complaint too, or the next round would see two failures.
        EXPECT_NONFATAL_FAILURE(checkComplaints(), told);
    }
}

TEST_F(ChecksTest, ThePlayersDifferencesAreNamed) {
    player().money = 10;
    start();
    // Only the client changes, so it has 10 + 5 = 15 against the server's 10.
    user().changeMoney(5);
    user().readHero("h7")->lvCurr = 2;
    user().removeHero("h8");
    // Added after the login, so the client can't know of it.
    player().items["something"] = 3;
    EXPECT_THAT(tests::playerDifferences(account()),
                ElementsAre("allheros.h7.lvCurr: the client has 2, the server 1",
                            HasSubstr("allheros.h8: the client has null"),
                            "items.something: the client has null, the server 3",
                            "money: the client has 15, the server 10"));
    // With these two excused, money is the one difference left, as the macro requires.
    for (const char* member : {"allheros", "items"}) playerMayDiffer(member);
    EXPECT_NONFATAL_FAILURE(checkPlayer(server(), driver()), "money");
    // Excused only now, for the check at the end of the test.
    playerMayDiffer("money");
}

// Whatever is 0 or off becomes 1 or on.
void fillNothings(nlohmann::ordered_json& record, double now) {
    for (auto& [name, value] : record.items()) {
        if (value == false) value = true;
        // A fraction gets the present time, because a time of 1 would lie far in the past and
        // whatever depends on it could have run out.
        if (value == 0) value = value.is_number_float() ? now : 1;
        // Goes down only into members whose names end in Data, so other objects, such as those
        // with items, keep their contents.
        if (value.is_object() && name.ends_with("Data")) fillNothings(value, now);
    }
}

// A value that a login loses differs only for a player who has one.
TEST_F(ChecksTest, ALoginBringsWhateverTheServerHasKept) {
    auto kept = toJson(player());
    fillNothings(kept, server().clock.now());
    // Replaced before start(), so the login has to carry each of the filled values. The comparison
    // of both players is the whole test.
    player() = *recordFromJson<SUserInfo>(kept);
    start();
}

TEST_F(ChecksTest, ANewLoginCoversNothingUp) {
    start();
    user().changeMoney(5);
    EXPECT_NONFATAL_FAILURE(play("relogin"), "money");
    // The login has just overwritten the client's money, so it takes a new change to differ again.
    user().changeMoney(5);
    EXPECT_NONFATAL_FAILURE(play("gm set loyalty 77"), "money");
    user().changePvpPoint(5);
    EXPECT_NONFATAL_FAILURE(play("relogin"), "pvpPoint");
}

TEST_F(ChecksTest, ThePlayersAgreeOverHoursLoginsAndARestart) {
    player().energy = 0;
    start();
    passHours(1);
    EXPECT_GT(user().energy(), 0);
    exchange();
    // Kept from the server before the restart, which must not lose the exchange.
    const auto lineup = player().heroSlots;
    restart();
    EXPECT_EQ(player().heroSlots, lineup);
    logInAs("new");
    logInAs("master");
}

TEST_F(ChecksTest, AnswersCanBeForgedHeldAndLost) {
    start();
    // The hero that the client shows in the first slot, or no text when the slot is empty.
    const auto first = [] { return user().heroSlots[0] ? user().heroSlots[0]->id : ""; };
    SHeroExChangeHeroResponse refusal;
    refusal.status = SHeroExChangeHeroResponse::FAIL_NEW_HERO_NOT_FOUND;
    // The client is refused, and the server's own lineup stays as it was.
    answerNext<CHeroExChangeHero>(refusal);
    exchange();
    EXPECT_EQ(lastRequest<CHeroExChangeHero>().targetPos, 4);
    EXPECT_EQ(player().heroSlots[0], "h1");

    holdAnswers();
    exchange();
    // The server has carried out the exchange while the client, whose answer is held, still shows
    // the old lineup.
    EXPECT_EQ(player().heroSlots[4], "h1");
    EXPECT_EQ(first(), "h1");
    releaseAnswers();
    EXPECT_NE(first(), "h1");

    driver().step(1000);
    ignoreNext<CHeroExChangeHero>();
    play("drag heroSlots.slot4 heroSlots.slot0");
    cutLink();
    // One refused, one held and one ignored: the lost request isn't sent a second time.
    EXPECT_EQ(requestCount<CHeroExChangeHero>(), 3);
    driver().step(20'000);
    EXPECT_THAT(driver().dialog(), HasSubstr("Unstable network"));
    // Confirming logs the player in again, so the server has a session for the account once more.
    driver().yes();
    EXPECT_TRUE(server().findSession(account()));
}

TEST_F(ChecksTest, AnotherPlayerSharesTheServer) {
    start();
    // A second client on the same server, without a screen of its own here: its answers are read
    // with last().
    tests::OtherPlayer master(*this, "master");
    CGmCommand kick;
    kick.command = "kick Practice";
    master.send(kick);
    ASSERT_TRUE(master.last<SGmCommandResult>());
    // The master's command reaches the first player, whose screen shows the dialog.
    EXPECT_TRUE(driver().sees("PanelCommonConfirm"));
}

TEST_F(ChecksTest, AQuietMinuteChangesNothing) {
    start();
    driver().step(60'000);
    // A dialog or block that came up during the minute would cover the button.
    EXPECT_TRUE(driver().canTap("PanelHome.\"Level up\""));
}

}  // namespace
}  // namespace talvek
