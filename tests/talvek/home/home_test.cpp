/*
 * Tests home at three depths. HomeTest logs in through the whole client and drags cards between
 * slots, checking the screen, the User and the messages that the server received. NewsTest follows
 * the same way in but stops at whichever comes first, the announcement or home. PanelHomeTest
 * leaves out the login and shows the panel in a bare shell, feeding it through its setters and
 * recording the events that it sends. A drag is made of a press and moves in one call and the
 * release in another, so tests can interfere while the card is held.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "stage/button.h"
#include "talvek/equip/equip.h"
#include "talvek/hero/hero.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/hero.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_events.h"
#include "talvek/ui/home/panel_home.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"
#include "tests/support/shell_world.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::HasSubstr;
namespace fs = std::filesystem;

// ---------------------------------------------------------------- the practice player comes home

struct HomeTest : tests::StartFixture {
    // Each test starts with the player logged in and home on the screen.
    HomeTest() { comeHome(); }

    // May be called again within a test to come in anew. The login form appears only when the
    // device doesn't know the player yet, so the second visit goes in by a tap on the cover
    // instead.
    void comeHome() {
        startToCover();
        auto& driver = client->driver;
        if (driver.sees("btn_login")) {
            logIn("practice@example.com", "practice");
        } else {  // the device knows the player by now
            driver.step(500);
            driver.tap(stage::Point{320, 300});
        }
        driver.waitFor("PanelHome");
        client->driver.step(500);
    }
    stage::Point slot(int number) {
        return client->driver.middleOf("PanelHome.heroSlots.slot" + std::to_string(number));
    }
    // Leaves the finger down on the target slot. A test must follow with drop, a release or letGo
    // to end the drag.
    void carry(int from, int to) {
        client->driver.press(slot(from));
        client->driver.move(slot(to));
        client->driver.step(50);
    }
    // The extra time lets the server's answer arrive and the card settle before the test looks.
    void drop(int to) {
        client->driver.release(slot(to));
        client->driver.step(300);
    }
    // The result of ifKept is dereferenced without a check, so home must have been shown before
    // this is called.
    static PanelHome& home() { return *Screen<PanelHome>(UiConstant::PANEL_HOME).ifKept(); }
    // Counts the nodes in a slot's card holder: 1 for a filled slot, 0 for a free one.
    size_t cardsIn(int number) {
        return home().child("heroSlots.posCard" + std::to_string(number)).children().size();
    }
    // Picks the exchange requests out of what the server has received, as pairs of source and
    // target slot in order of arrival. An empty list proves that the client asked for nothing.
    std::vector<std::pair<int, int>> exchanges() {
        std::vector<std::pair<int, int>> all;
        for (const auto& message : client->server.received) {
            if (const auto* one = dynamic_cast<const CHeroExChangeHero*>(message.get()))
                all.emplace_back(one->pos, one->targetPos);
        }
        return all;
    }
    using Exchanges = std::vector<std::pair<int, int>>;
};

TEST_F(HomeTest, ShowsTheLineupAndWhatItIsWorth) {
    const auto& player = User::instance();
    EXPECT_THAT(shown("PanelHome.commanding"), HasSubstr(std::to_string(player.getInSlotCommanding()) + "/" +
                                                         std::to_string(player.commanding())));
    EXPECT_THAT(shown("PanelHome.fighting"), HasSubstr(std::to_string(player.readFightingNumber())));
    EXPECT_THAT(shown("PanelHome.barCards.EquipTitleText"),
                HasSubstr(std::to_string(player.equips.size()) + "/"));
    // The practice player has cards in slots 0, 2 and 3, while 1 and 4 are free. The drags in the
    // tests below rely on this.
    EXPECT_EQ((std::vector{cardsIn(0), cardsIn(1), cardsIn(2), cardsIn(3), cardsIn(4)}),
              (std::vector<size_t>{1, 0, 1, 1, 0}));
}

TEST_F(HomeTest, ADraggedCardChangesPlacesForGood) {
    // Both are copied before the drag, because slot 0 no longer holds them afterwards.
    const auto hero = User::instance().heroSlots[0];
    const auto equipment = User::instance().equipSlots[0];
    carry(0, 4);
    EXPECT_TRUE(client->driver.sees("canExchange"));
    drop(4);
    EXPECT_EQ(exchanges(), (Exchanges{{0, 4}}));
    EXPECT_EQ(User::instance().heroSlots[4], hero);
    EXPECT_EQ(User::instance().equipSlots[4], equipment);
    EXPECT_EQ(cardsIn(0), 0u);
    EXPECT_EQ(cardsIn(4), 1u);
    EXPECT_FALSE(client->driver.sees("canExchange"));

    // Only the id is carried over the second login, which shows that the server has kept the move
    // and not just the client.
    const std::string id = hero->id;
    comeHome();
    ASSERT_TRUE(User::instance().heroSlots[4]);
    EXPECT_EQ(User::instance().heroSlots[4]->id, id);
}

TEST_F(HomeTest, AHeldCardIsNeitherTappedNorDroppedWhenAnotherWindowComesForward) {
    // Over slot 0 a release would count as a tap, over slot 4 as a drop. Letting go through the
    // stage must cause neither, so home stays in front and no request goes out.
    for (const int above : {0, 4}) {
        carry(0, above);
        client->stage.letGo();
        client->driver.step(800);
        EXPECT_TRUE(client->driver.sees("PanelHome"));
    }
    EXPECT_EQ(exchanges(), Exchanges{});
    EXPECT_EQ(cardsIn(0), 1u);
}

TEST_F(HomeTest, TheLineupKeepsItsLeader) {
    // The place is a reference to the live node, but its resting position is copied, so the two
    // can be compared after the drag.
    auto& place = home().child("heroSlots.posCard2");
    const auto rest = place.position();
    // Slot 1 is free, so only the rule for the card in slot 2 can forbid this move. The client
    // refuses it by itself: the sign shows during the drag and no request reaches the server.
    carry(2, 1);
    EXPECT_TRUE(client->driver.sees("notExchange"));
    drop(1);
    EXPECT_EQ(exchanges(), Exchanges{});
    EXPECT_EQ(place.position().x, rest.x);
    EXPECT_EQ(cardsIn(2), 1u);
}

TEST_F(HomeTest, ACardGoesBackWhenTheServerRefuses) {
    // The test empties a slot in the server's record alone, so the two sides are allowed to
    // disagree about the lineup.
    playerMayDiffer("heroSlots");
    playerMayDiffer("tacticalSlots");
    const auto hero = User::instance().heroSlots[0];
    auto& place = home().child("heroSlots.posCard0");
    const auto rest = place.position();
    client->server.sessions().front()->account->user->heroSlots[0].clear();  // it knows better
    carry(0, 4);
    // Makes sure that the card really left its place; otherwise the check that it came back would
    // prove nothing.
    EXPECT_NE(place.position().x, rest.x);
    drop(4);
    // The request did go out, so the card's return follows from the server's answer and not from a
    // refusal by the client.
    EXPECT_EQ(exchanges(), (Exchanges{{0, 4}}));
    EXPECT_EQ(User::instance().heroSlots[0], hero);
    EXPECT_EQ(place.position().x, rest.x);
    EXPECT_EQ(std::pair(cardsIn(0), cardsIn(4)), std::pair(size_t(1), size_t(0)));
}

TEST_F(HomeTest, AnExchangeOutlivesALostConnection) {
    auto& driver = client->driver;
    carry(0, 1);
    // The link goes down while the finger still holds the card. The drag must carry on, and the
    // request caused by the release has to wait for the new connection.
    client->server.disconnectAll();
    driver.step(50);
    EXPECT_TRUE(driver.sees("canExchange"));
    driver.release(slot(1));
    EXPECT_TRUE(driver.sees("ConnectingAnimation"));
    driver.until([&] { return cardsIn(1) == 1; }, "the card in its new place", 60'000);
    driver.step(2000);
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    // Exactly one request may arrive, since sending it again after the reconnection must not
    // exchange the cards twice.
    EXPECT_EQ(exchanges(), (Exchanges{{0, 1}}));
    EXPECT_EQ(cardsIn(0), 0u);
}

// ---------------------------------------------------------------- the news before it

struct NewsTest : tests::StartFixture {
    // Waits for either panel, because the announcement comes before home only when there is
    // something to show.
    void comeIn() {
        startToCover();
        logIn("practice@example.com", "practice");
        client->driver.until([] { return isShown(UiConstant::PANEL_HOME) || isShown(news); }, "either");
        client->driver.step(500);
    }
    static bool isShown(const char* panel) { return UIMain::instance().currentPanel() == panel; }

    // The announcement is a file in the game folder, so a test decides whether there is news by
    // putting the file there or not. The tiny picture serves where only its presence matters.
    static constexpr const char* news = UiConstant::PANEL_SYSTEM_ANNOUNCEMENT;
    static constexpr const char* file = "swfs/announcement.clip";
    static constexpr const char* picture = "<svg xmlns='http://www.w3.org/2000/svg' width='90' height='9'/>";
};

TEST_F(NewsTest, AreReadOnceBeforeThePlayerComesHome) {
    // The clip has to be in place before the client starts, as the way in looks for it once.
    fs::copy(fs::path(TALVEK_GAME) / file, game / file);
    comeIn();
    auto& driver = client->driver;
    EXPECT_THAT(shown("PanelSystemAnnouncement.txtMc"), HasSubstr("News"));
    EXPECT_FALSE(driver.sees("UIMainTop"));
    // A tap on the text must leave the news open; the button below closes it, and the login reward
    // comes next, before home.
    driver.tap("PanelSystemAnnouncement.txtMc");
    EXPECT_TRUE(isShown(news));
    driver.tap("btn_confirm");
    driver.tap("PanelLoginBonus.btn_close");  // the practice player's login reward is due
    driver.step(500);
    EXPECT_TRUE(isShown(UiConstant::PANEL_HOME));
    EXPECT_TRUE(driver.sees("UIMainTop") && driver.sees("UIMainBottom"));
    EXPECT_FALSE(driver.sees(news));

    // Asks for the news a second time in the same session. Home must come up directly, because the
    // player has read them.
    HomeModule::instance().showPanelHome(HomeModule::Guide::starts, HomeModule::News::shown);
    EXPECT_TRUE(isShown(UiConstant::PANEL_HOME));
}

TEST_F(NewsTest, AreTriedOnce) {
    comeIn();
    EXPECT_TRUE(isShown(UiConstant::PANEL_HOME));
    // The file appears only after the first attempt has found nothing. That attempt counts as
    // well, so the next visit home must not show the news.
    store(file, picture);
    HomeModule::instance().showPanelHome(HomeModule::Guide::starts, HomeModule::News::shown);
    EXPECT_TRUE(isShown(UiConstant::PANEL_HOME));
}

TEST_F(NewsTest, AreNotForBeginners) {
    startToCover();
    store(file, picture);
    // The order matters: level 9 must show nothing and must not use up the one attempt, so that
    // level 10 still gets the news. The other way round, level 9 would pass merely because the
    // news had been shown.
    for (const int level : {9, 10}) {
        User::instance().level = level;
        HomeModule::instance().showPanelHome(HomeModule::Guide::none, HomeModule::News::shown);
        EXPECT_EQ(isShown(news), level == 10);
    }
}

// ---------------------------------------------------------------- the panel alone

struct PanelHomeTest : testing::Test {
    tests::ShellWorld shell;
    std::vector<std::string> events;
    PanelHome* panel = nullptr;

    PanelHomeTest() {
        // Events that reach the root end up in this list in the order in which they were sent. A
        // slot event is rewritten with its position, so that a test can tell which slot was meant:
        // position 3 becomes "slot 3".
        DisplayBase::setEventRoot({&shell.ui, "heard", [this](Message& message) {
                                       events.push_back(message.id());
                                       if (const auto* slot = dynamic_cast<HeroSlotEvent*>(&message))
                                           events.back() = "slot " + std::to_string(slot->pos);
                                   }});
        shell.ui.showPanel(UiConstant::PANEL_HOME);
        panel = &shell.ui.getClientPanel<PanelHome>(UiConstant::PANEL_HOME);
        shell.driver.step(50);
    }
};

TEST_F(PanelHomeTest, BadgesShowWhatThereIsToCount) {
    struct Case {
        const char* text;
        bool isShown;
    };
    // A plain zero hides the badge, but "0/40" keeps it, since the limit is worth showing even
    // when nothing is there yet. Text that doesn't start with a number hides it too.
    for (const auto& [text, isShown] : {Case{"7", true}, {"0", false}, {"0/40", true}, {"many", false}}) {
        panel->setCelebrationNumber(text);
        EXPECT_EQ(panel->child("barHeroDevelop.CelebrationTitleText").visible(), isShown) << text;
    }
}

TEST_F(PanelHomeTest, ALockedButtonTellsItsLevel) {
    const auto& badge = panel->child("barCards.FragmentTitleText");
    panel->setFragmentsEnabled(true);
    panel->setFragmentNumber("3");
    EXPECT_TRUE(badge.visible());
    panel->setFragmentsEnabled(false, 12);
    // The same number is set again after locking, to show that the lock outweighs a count that
    // would otherwise make the badge visible.
    panel->setFragmentNumber("3");
    EXPECT_FALSE(badge.visible());

    auto& driver = shell.driver;
    driver.press(driver.middleOf("btnFragments"));
    driver.step(500);
    EXPECT_THAT(driver.text("fragments_open_ani"), HasSubstr("12"));
    driver.release(driver.middleOf("btnFragments"));
    // After the hint has had time to go, the button must be back. The locked press has sent no
    // event up to here, so the one recorded below can come only from the tap on the open button.
    driver.step(4000);
    EXPECT_TRUE(driver.sees("fragments_mouse"));
    EXPECT_TRUE(events.empty());

    panel->setFragmentsEnabled(true);
    driver.tap("btnFragments");
    EXPECT_EQ(events, std::vector<std::string>{"event_panel_home_fragment_clicked"});
}

// Wherever a finger rests on a card, and however it trembles.
TEST_F(PanelHomeTest, ATapThatTremblesStaysATap) {
    HeroUiData hero;
    std::vector<std::string> expected;
    // Five slots with three resting points each make fifteen taps, and each must arrive as exactly
    // one event of its slot, in order.
    for (int slot = 0; slot < 5; ++slot) {
        panel->changeHero(&hero, slot);
        shell.driver.step(20);
        const auto middle = shell.driver.middleOf("slot" + std::to_string(slot));
        for (const double aside : {-55, 0, 55}) {
            // The finger presses left of the middle, on it or right of it, then strays 5 to the
            // right and 5 to the left before it lifts. So small a movement must not begin a drag.
            shell.driver.press({middle.x + aside, middle.y});
            shell.driver.move({middle.x + aside + 5, middle.y + 3});
            shell.driver.move({middle.x + aside - 5, middle.y});
            shell.driver.release({middle.x + aside, middle.y});
            expected.push_back("slot " + std::to_string(slot));
        }
    }
    EXPECT_EQ(events, expected);
}

TEST_F(PanelHomeTest, AHeldCardMayBeDrawnAnewButNotReplaced) {
    auto& driver = shell.driver;
    const auto& place = panel->child("heroSlots.posCard0");
    // Taken as a plain number, because the node itself moves with the finger.
    const double rest = place.x();
    HeroUiData hero;
    hero.id = "wolf";
    panel->changeHero(&hero, 0);
    driver.step(20);
    driver.press(driver.middleOf("slot0"));
    driver.move(driver.middleOf("slot1"));
    // The same id means the same hero, so the redraw must leave the card under the finger.
    panel->changeHero(&hero, 0);
    EXPECT_GT(place.x(), rest + 100);
    // A new id puts another hero in the slot. The drag ends at once, the card jumps back, and the
    // later release over slot 1 must send neither a tap nor an exchange.
    hero.id = "owl";
    panel->changeHero(&hero, 0);
    EXPECT_EQ(place.x(), rest);
    EXPECT_FALSE(driver.sees("canExchange"));
    driver.release(driver.middleOf("slot1"));
    EXPECT_TRUE(events.empty());
}

TEST_F(PanelHomeTest, ATapOpensTheHeroOrTheEmptySlot) {
    HeroUiData hero;
    panel->changeHero(&hero, 1);
    // Valid slots run from 0 to 4, so these two lie just outside either end and must be ignored.
    for (const int wrong : {-1, 5}) panel->changeHero(&hero, wrong);
    // Slot 1 holds a hero and slot 3 is empty; both send the same kind of event, with their own
    // position.
    for (const char* slot : {"slot1", "slot3"}) shell.driver.tap(shell.driver.middleOf(slot));
    EXPECT_EQ(events, (std::vector<std::string>{"slot 1", "slot 3"}));
}

}  // namespace
}  // namespace talvek
