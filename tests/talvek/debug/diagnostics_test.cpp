/*
 * Tests the tools for developers and game masters: error reports to the server, the debug log, the
 * command console and the frame meter. The fixture connects a client to a sandbox server and logs
 * in, so commands and reports really travel over the link. Tests cause errors through the world's
 * Errors or act on the screen through the driver, then let time pass before they look at the
 * server or the panels.
 */
#include <algorithm>

#include "sandbox/game_server.h"
#include "stage/clock.h"
#include "stage/driver.h"
#include "stage/errors.h"
#include "talvek/core/display/util/debug_message_panel.h"
#include "talvek/core/display/util/fps.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/utility.h"
#include "talvek/debug/debug_module.h"
#include "talvek/game/constant.h"
#include "talvek/gm/gm_module.h"
#include "talvek/msg/debug.h"
#include "talvek/msg/login.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A client in development mode that has logged in as a game master.
struct DiagnosticsTest : testing::Test, stage::Listener {
    tests::TestWorld home;
    // Members are built from top to bottom: the stage comes out of home, and the driver needs the
    // stage.
    stage::Stage& stage = home.open(600, 600);
    stage::Driver driver{stage};
    sandbox::GameServer server;
    TCPLink* link = nullptr;

    DiagnosticsTest() {
        Constant::run().DEVELOPMENT_MODE = true;
        GlobalTimer::instance().initialize(stage);
        link = &home.world.get<TCPLink>();
        link->addCallback(MessageType::S_GM_COMMAND_RESULT, &GmModule::instance());
        // Called for the module to exist; the result isn't needed.
        DebugModule::instance();
        stage.tools()->addChild(stage::make<FPS>());
        // Hiding the debug log opens the game master's panel, which is how the console test gets
        // there.
        DebugMessagePanel::instance().onHidden = {&GmModule::instance(), &GmModule::showGmPanel};
        stage.tools()->addChild(DebugMessagePanel::instance().shared_from_this());
        link->connect("127.0.0.1", server.port());
        driver.until([&] { return link->isConnected(); }, "a connection");
        CMsgLogin login;
        login.account = "practice@example.com";
        login.passwd = "practice";
        login.encrypt();
        link->sendMsg(login);
        // Gives the login time to be answered; the list is then emptied, so that tests see just
        // the messages they cause.
        driver.step(100);
        server.received.clear();
    }

    std::string log() const { return driver.node("DebugMessagePanel.log").shownText(); }
    std::string console() const { return driver.node("GmPanel.log").shownText(); }

    // The messages of the errors that the server has heard of.
    std::vector<std::string> reported() {
        // Lets reports on their way arrive. The server's list isn't emptied here, so a later call
        // returns the earlier messages too.
        driver.step(100);
        std::vector<std::string> messages;
        for (const auto& message : server.received) {
            if (const auto error = std::dynamic_pointer_cast<CClientError>(message))
                messages.push_back(error->message);
        }
        return messages;
    }
    void fail(std::string_view where, const std::string& message) {
        // Throws inside a guard, so that the error takes the usual way to the listeners, with
        // where as its place.
        home.world.get<stage::Errors>().guard(where, [&] { throw std::runtime_error(message); });
    }
};

TEST_F(DiagnosticsTest, TheServerHearsOfEachErrorOnce) {
    // One report comes of these four: the other three share the place or the message with the
    // first.
    fail("here", "first");
    fail("here", "first");
    fail("there", "first");
    fail("here", "second");
    EXPECT_THAT(reported(), ElementsAre("first"));
    // Differs from the first error in place and in message, and the next one differs from this in
    // both again, so both are sent.
    fail("there", "second");
    fail("here", "first");
    EXPECT_THAT(reported(), ElementsAre("first", "second", "first"));

    link->disconnect();
    // Can't be sent without a connection, and its repetition after the reconnection still counts
    // as a repetition: the total stays 3.
    fail("elsewhere", "third");
    link->connect("127.0.0.1", server.port());
    driver.until([&] { return link->isConnected(); }, "a connection");
    fail("elsewhere", "third");
    EXPECT_EQ(reported().size(), 3);
}

TEST_F(DiagnosticsTest, TheLogOpensByATapOrAnErrorAndClosesByASwipe) {
    const auto isOpen = [&] { return driver.sees("DebugMessagePanel.log"); };
    // A debug line is kept but doesn't open the log; an error, further down, does.
    Utility::debug(*this, "a quiet line");
    driver.frame();
    EXPECT_FALSE(isOpen());
    driver.tap("DebugMessagePanel.toggle");
    driver.frame();
    EXPECT_THAT(log(), HasSubstr("a quiet line"));

    // A swipe of 100 to the left is too short to close the log; the one of 101 below is enough.
    driver.drag({250, 200}, {150, 200});
    EXPECT_TRUE(isOpen());
    driver.drag({250, 200}, {149, 200});
    EXPECT_FALSE(isOpen());
    fail("here", "an error");
    driver.frame();
    EXPECT_THAT(log(), HasSubstr("talvek.DebugMessagePanel: an error\nhere"));

    for (int i = 0; i <= 1000; ++i) DebugMessagePanel::instance().addText("line " + std::to_string(i));
    driver.frame();
    EXPECT_TRUE(log().ends_with("line 1000")) << "the newest line is in sight";
    stage.wheelTurned({100, 100}, 1e9);
    driver.frame();
    EXPECT_THAT(log(), testing::AllOf(HasSubstr("line 100\n"), testing::Not(HasSubstr("a quiet line"))));
}

TEST_F(DiagnosticsTest, TheServerAnswersTheGameMaster) {
    driver.tap("DebugMessagePanel.toggle");
    EXPECT_FALSE(driver.sees("GmPanel"));
    // The second tap hides the log, and its onHidden then shows the panel that wasn't there a line
    // before.
    driver.tap("DebugMessagePanel.toggle");
    const auto command = [&](const std::string& line) {
        driver.type("GmPanel.input", line);
        driver.tap("GmPanel.btnSend");
        driver.step(100);
    };
    command("set money 7");
    EXPECT_EQ(console(), "set money 7\n");
    // Looks at the server's own account, since the console's echo alone wouldn't prove that the
    // command was carried out.
    EXPECT_EQ(server.sessions().front()->account->user->money, 7);
    driver.tap("GmPanel.btnCancel");
    EXPECT_FALSE(driver.sees("GmPanel"));

    GmModule::instance().showGmPanel();
    server.sessions().front()->account->isGameMaster = false;
    // Nothing was typed this time: the field still holds the last command. The console shows it
    // again, followed by the server's refusal.
    driver.tap("GmPanel.btnSend");
    driver.step(100);
    EXPECT_EQ(console(), "set money 7\nset money 7\n无GM权限！\n");
}

TEST_F(DiagnosticsTest, TheMeterTellsTheMeanOfTenFrames) {
    // Twenty frames of 25 ms push the frames of the setup out of the mean of ten, which leaves
    // 1000 / 25 = 40.
    for (int frame = 0; frame < 20; ++frame) {
        home.world.get<stage::Clock>().step(25);
        stage.frame();
    }
    EXPECT_THAT(driver.text("FPS"), HasSubstr("FPS: 40.00"));
    EXPECT_THAT(driver.text("FPS"), HasSubstr("MEM: "));
    // Below 1024 the bytes are written out; above, three digits are kept: 1.00, 10.0, 100.
    const std::pair<double, const char*> cases[] = {
        {1023, "1023b"},     {1024, "1.00kb"},     {10240, "10.0kb"},    {102400, "100kb"},
        {1048576, "1.00mb"}, {10485760, "10.0mb"}, {209715200, "200mb"},
    };
    for (const auto& [bytes, text] : cases) EXPECT_EQ(FPS::memoryText(bytes), text);
}

}  // namespace
}  // namespace talvek
