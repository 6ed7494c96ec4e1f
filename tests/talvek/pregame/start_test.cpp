/*
 * Plays the way from the logo to the home panel against a local server: choosing a server, logging
 * in, creating a player, being sent back to the cover and reporting purchases. The tests act
 * through the driver as a player would, and compare what is shown with what the server received
 * and what was stored on the device. Where a test starts the client a second time, it checks what
 * outlives a run.
 */
#include "sandbox/device.h"
#include "sandbox/session.h"
#include "stage/link_inbox.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/util/properties.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/msg/gm.h"
#include "talvek/msg/inpour.h"
#include "talvek/msg/login.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/user/user.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

struct StartTest : tests::StartFixture {};

TEST_F(StartTest, LeadsFromTheLogoToTheNewestServer) {
    start();
    auto& driver = client->driver;
    driver.waitFor("PanelLogo");
    driver.waitFor("PanelCover.ani_check");
    driver.waitFor("PanelCover.aniStartGame");
    EXPECT_EQ(shown("serverName"), "Server fresh");
    EXPECT_EQ(shown("version"), "1.0.7");
    EXPECT_TRUE(driver.sees("btn_login"));
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
}

TEST_F(StartTest, RemembersTheServerThatWasChosen) {
    startToCover();
    auto& driver = client->driver;
    driver.tap("btnSelect");
    driver.step(500);
    EXPECT_THAT(shown("PanelSelectServer"), HasSubstr("Server fresh (Current)"));
    driver.tap(driver.middleOf("PanelSelectServer.title") + stage::Point{0, 190});  // the second row
    driver.step(200);
    EXPECT_EQ(shown("PanelCover.serverName"), "Server good");
    // Started again, the client can know the choice only from what the first run stored.
    startToCover();
    EXPECT_EQ(shown("PanelCover.serverName"), "Server good");
}

TEST_F(StartTest, AFriendsLinkReachesTheGameThatRuns) {
    const auto inbox = folder / "links";
    EXPECT_FALSE(stage::LinkInbox::handOver(inbox, "link")) << "nobody is there";
    startToCover();
    const stage::LinkInbox running(inbox);
    // A second inbox on the same folder must not take the place of the running one; the link
    // handed over next still has to reach the game.
    const stage::LinkInbox second(inbox);
    EXPECT_TRUE(stage::LinkInbox::handOver(inbox, "http://example.com/?Fenla_GamerTag=abc12&x=1"));
    client->driver.step(50);
    // The tag is cut out of the address and put in capitals: "abc12" becomes "ABC12", without the
    // "&x=1" that follows.
    EXPECT_EQ(FriendsModule::uriGamerTag(), "ABC12");
    // A game that hangs takes in a few links more, and keeps its place.
    while (stage::LinkInbox::handOver(inbox, "http://example.com/?tag=def")) {
    }
    // Opened while the inbox is full and refuses links, which must not pass for a game that is
    // gone.
    const stage::LinkInbox third(inbox);
    client->driver.step(50);
    // There is room again only because the frames before have emptied the inbox. Neither the links
    // with another key nor this empty one replace the tag.
    EXPECT_TRUE(stage::LinkInbox::handOver(inbox, ""));
    EXPECT_EQ(FriendsModule::uriGamerTag(), "ABC12");
}

TEST_F(StartTest, LogsInAndComesBackWithWhatWasAsked) {
    playerMayDiffer("money");
    startToCover();
    logIn("practice@example.com", "practice");
    auto& driver = client->driver;
    driver.until([] { return User::instance().nickname == "Practice"; }, "logged in");
    EXPECT_THAT(stored("talvek_properties"), HasSubstr("practice@example.com"));
    EXPECT_THAT(stored("talvek_properties"), Not(HasSubstr("loginPw")));

    client->server.disconnectAll();
    driver.step(100);
    // Emptied after the cut, so that the list holds only what the client sends over the new
    // connection.
    client->server.received.clear();
    CGmCommand command;
    command.command = "set money 4321";
    NetMessageHelper::sendMsg(command);
    EXPECT_TRUE(driver.sees("ConnectingAnimation"));
    driver.step(500);
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    std::vector<std::string> received;
    for (const auto& message : client->server.received) received.push_back(message->id());
    // The order matters: the message that comes first on the new connection, then the command that
    // was waiting, and neither of them twice.
    EXPECT_THAT(received, ElementsAre("1001001", "1029001"));
}

TEST_F(StartTest, ANoticeOfTheServerLeadsBackToTheCover) {
    startToCover();
    logIn("practice@example.com", "practice");
    auto& driver = client->driver;
    driver.until([] { return User::instance().nickname == "Practice"; }, "logged in");

    SForceReLogin changed;
    client->server.sessions().front()->send(changed);
    driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Data has been updated."));
    driver.tap("BtnConfirm");
    driver.waitFor("PanelCover.aniStartGame");
    EXPECT_TRUE(client->server.sessions().empty());
    driver.step(500);
    // A tap on the cover is enough to get a session again, as this notice leaves the login data in
    // place, unlike the kick below.
    driver.tap(stage::Point{320, 300});
    driver.step(500);
    // An assertion that ends the test, since front() on an empty list would be undefined.
    ASSERT_EQ(client->server.sessions().size(), 1);

    client->server.kick(*client->server.sessions().front(), SLoginDisconnet::KICK_BY_OTHER_USER_LOGIN);
    driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("someone else has logged onto the same account"));
    driver.tap("BtnConfirm");
    driver.step(1000);
    EXPECT_TRUE(driver.sees("btn_login"));
    driver.tap("btn_login");
    driver.step(100);
    EXPECT_EQ(driver.text("inputAccount"), "practice@example.com")
        << "the account stays, the password is gone";
    // The empty field shows its hint in place of a password.
    EXPECT_THAT(driver.text("inputPassword"), HasSubstr("least 6"));
}

TEST_F(StartTest, ANewPlayerChoosesANameAndAKingdom) {
    startToCover();
    logIn("newcomer@example.com", "secret");

    auto& driver = client->driver;
    driver.waitFor("PanelCreateUser");
    driver.step(1500);
    auto& creation = UIMain::instance().getClientPanel<PanelCreateUser>("PanelCreateUser");
    creation.userCreate()->setUserName("Practice");  // somebody else has that name as well
    driver.tap("btn_name_confirm");
    driver.until([&] { return driver.sees("prompt"); }, "the end of the story", 20'000);
    driver.tap(stage::Point{320, 500});
    driver.step(2000);
    driver.tap("alliance_wu");
    driver.step(3000);
    driver.tap("btn_alliance_confirm");
    driver.step(1500);
    // The practice player bears the same name, so names need not be unique.
    EXPECT_EQ(User::instance().nickname, "Practice");
    EXPECT_EQ(User::instance().alliance, Constant::ALLIANCE_WU);
}

TEST_F(StartTest, EveryPaidPurchaseReachesTheServer) {
    const auto purchases = folder / "purchases";
    // An order that an earlier run left open has to be on the device before the shop is asked for
    // it.
    write(purchases, R"({"order7": "what the shop says"})");
    start();
    sandbox::addPracticeDevice(purchases);
    client->server.ignored = {1037001};  // an answer would close the orders
    auto& driver = client->driver;
    driver.waitFor("PanelCover.aniStartGame");
    logIn("practice@example.com", "practice");
    driver.waitFor("PanelHome");  // there the shop is asked for what an earlier run has left open
    auto& shop = GameMain::instance().platformManager();
    SInpourPPBillInfo bill;
    bill.billNo = "B17";
    bill.dataId = "p1";
    shop.exchangeGoods(bill);
    driver.step(200);
    // Takes the received messages away as it reads them, so each call returns only the reports
    // since the one before.
    const auto reported = [&] {
        driver.step(200);
        std::vector<std::string> reports;
        for (const auto& message : std::exchange(client->server.received, {})) {
            if (message->id() == "1037001") reports.push_back(message->get("purchaseInfo").text());
        }
        return reports;
    };
    // Has to come before the first call of reported(), which empties the list.
    EXPECT_EQ(client->server.received.front()->get("deviceId").text().size(), 32);
    const auto bought = AllOf(HasSubstr("B17,u1"), HasSubstr("p1"));
    EXPECT_THAT(reported(), ElementsAre("what the shop says", bought));
    // Without an answer both orders stay open, yet waiting alone must not send them again.
    EXPECT_THAT(reported(), IsEmpty());

    shop.finishExchange("order7", "p0");
    // Asks the shop for open orders once more, as entering the home panel does. Only B17 is left,
    // because order7 was finished just before.
    shop.panelHomeInitComplete();
    EXPECT_THAT(reported(), ElementsAre(bought)) << "what has been credited is not reported again";
}

}  // namespace
}  // namespace talvek
