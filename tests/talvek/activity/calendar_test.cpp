#include "sandbox/calendar.h"

#include <gmock/gmock.h>

#include "stage/clock.h"
#include "stage/files.h"
#include "talvek/gameevent/game_event_data.h"
#include "talvek/inpour/inpour_data.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using sandbox::ServerClock;

struct CalendarTest : tests::GameTest {
    int lettersTitled(const std::string& title) {
        play("tap PanelHome.btnReward\n tap PanelBonus.mouse2\n step 900");
        int count = 0;
        while (driver().find("MailItem:\"" + title + "\"#" + std::to_string(count + 1))) ++count;
        play("tap PanelBonus.BtnBack\n step 10100");  // until the list may be asked for again
        return count;
    }
    void spend(int gold) {
        sandbox::Player(server(), server().findSession(account())->account).pay(sandbox::cash(gold));
        user().changeCash(-gold, "");
    }
};

TEST_F(CalendarTest, OnAnyDateSomethingRunsForWeeksAtMostAndSomethingIsComing) {
    start();
    auto& clock = stage::World::current().get<stage::Clock>();
    const double today = clock.wallTime();
    clock.setTimeZone("Europe/Berlin");
    for (double now = today - 900 * ServerClock::day; now < today + 9000 * ServerClock::day;
         now += 101 * ServerClock::hour) {
        clock.setWallTime(now);
        sandbox::moveCalendar(server().clock);
        const auto events = GameEventManager::instance().readOpenGameEventDatas();
        ASSERT_FALSE(events.empty());
        ASSERT_TRUE(events.front()->isOpen()) << now;
        ASSERT_FALSE(events.back()->isOpen()) << now;
        ASSERT_LT(events.front()->readEndTimeNumber() - now, 15 * ServerClock::day);
        const double start = InpourManager::instance().readInpourActivityData("treasury")->parseTime();
        ASSERT_TRUE(start <= now && now <= start + 28 * ServerClock::day + ServerClock::hour) << now;
    }
    clock.setTimeZone("UTC");
    clock.setWallTime(today);
    sandbox::moveCalendar(server().clock);
}

// Whoever is playing then has to log in again, so it mustn't be each Monday.
TEST_F(CalendarTest, TellsOfActivitiesThatTurnAndNotOfEvents) {
    start();
    const stage::Files installed;
    const auto folder = stage::World::current().settings.storage / "game";
    stage::Files game(folder, folder);
    for (const char* file : {"data_bin/InpourManager", "data_bin/GameEventManager"})
        game.write(file, *installed.read(file));
    sandbox::moveInstalledCalendar(server().clock, game);
    int turns = 0;
    for (int day = 0; day < 28; ++day) {
        passHours(24);
        turns += sandbox::moveInstalledCalendar(server().clock, game);
    }
    EXPECT_EQ(turns, 2) << "one for each activity; an event ends every Monday";
}

TEST_F(CalendarTest, ATierIsMailedWhenItIsReachedAndAgainInTheNextRound) {
    start();
    spend(99);
    EXPECT_EQ(lettersTitled("Spiced Wine"), 0);
    spend(1);
    spend(1);
    EXPECT_EQ(lettersTitled("Spiced Wine"), 1);
    play("gm time 28 days\n relogin");
    EXPECT_EQ(user().inpourData.activityConsum, 0);
    spend(1000);
    EXPECT_EQ(lettersTitled("Spiced Wine"), 2);
    EXPECT_EQ(lettersTitled("Sesame Cakes"), 1);
    play("tap PanelHome.btnReward\n tap PanelBonus.mouse2\n step 900\n tap MailItem:\"Sesame\"\n step 1200");
    const int money = user().money();
    play("tap getBonusBtn\n gone getBonusBtn");
    EXPECT_EQ(user().money(), money + 50000);
}

TEST_F(CalendarTest, ARunningEventPaysOnceWhatItAnnounces) {
    start();
    spend(1);
    play("gm give 30000 experience\n relogin");
    EXPECT_EQ(lettersTitled("Rise of the Lords"), 1);
    EXPECT_EQ(lettersTitled("Kettle"), 0);
    EXPECT_EQ(lettersTitled("Fair"), 0);
    play("gm time 1 day\n relogin\n relogin");
    EXPECT_EQ(lettersTitled("Kettle"), 1);
}

TEST_F(CalendarTest, TheMusterPaysOnlyTheStrongest) {
    playAs("master");
    start();
    passHours(13 * 24);
    logInAgain();
    spend(1);
    EXPECT_EQ(lettersTitled("Muster"), 1);
    EXPECT_EQ(lettersTitled("Fair"), 1);
    logInAs("practice");
    EXPECT_EQ(lettersTitled("Muster"), 0);
}

}  // namespace
}  // namespace talvek
