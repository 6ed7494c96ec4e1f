/*
 * Connects the client's TCPLink to a GameServer in the same process and checks login and
 * reconnection. The link's connected callback sends the login, and the answer to it stores the
 * user and flushes the waiting messages. Nothing moves by itself: frames() steps the clock, runs a
 * frame and lets the event loop settle.
 */
#include "sandbox/game_server.h"
#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/log.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/msg/guide.h"
#include "talvek/msg/login.h"
#include "tests/support/test_world.h"

namespace sandbox {
namespace {

using namespace talvek;

// The client's own link against the practice server.
struct PlayTest : testing::Test, stage::Listener {
    tests::TestWorld home;
    stage::Stage& stage = home.world.get<stage::Stage>();
    GameServer server;
    CMsgLogin login;
    TCPLink* link = nullptr;
    std::shared_ptr<SUserInfo> user;
    std::string log;

    PlayTest() {
        // The listener is added before the link is first fetched, so the log also holds what the
        // link writes from its start.
        home.world.get<stage::LogListeners>().add(
            {this, "log", [this](stage::LogLevel, std::string_view line) { log.append(line) += '\n'; }});
        GlobalTimer::instance().initialize(stage);
        link = &home.world.get<TCPLink>();
        // This runs again after a lost connection, which is how the second login comes about
        // without a call from the test.
        link->cbConnected = {this, "connected", [this] { link->sendMsg(login); }};
        link->addCallback(MessageType::S_LOGIN_RESPONSE, {this, "login", [this](SLoginResponse& answer) {
                                                              user = answer.user;
                                                              link->flushMsgs();
                                                          }});
        login.account = "practice@example.com";
        login.passwd = "practice";
        login.encrypt();
    }

    void frames(int count) {
        for (; count > 0; --count) {
            home.world.get<stage::Clock>().step(20);
            stage.frame();
            ASSERT_TRUE(home.world.get<stage::EventLoop>().settle());
        }
    }
};

TEST_F(PlayTest, LogsInAndComesBackWithWhatHasWaited) {
    link->connect("127.0.0.1", server.port());
    frames(5);
    ASSERT_TRUE(user);
    EXPECT_EQ(user->nickname, "Practice");
    EXPECT_EQ(user->level, 30);

    server.disconnectAll();
    frames(2);
    EXPECT_FALSE(link->isConnected());
    // From here on the list holds just what arrives after the break.
    server.received.clear();
    for (int step : {1, 2, 3}) {
        CGuideStepRequest request;
        request.guideId = "step_n02";
        request.step = step;
        link->sendMsg(request);
    }
    frames(10);
    // A login has no step and reads as 0, so 0, 1, 2, 3 means the login and then the three
    // requests in the order they were sent.
    std::vector<std::int32_t> steps;
    for (const auto& message : server.received) steps.push_back(message->get("step").integer());
    EXPECT_THAT(steps, testing::ElementsAre(0, 1, 2, 3)) << "the login goes first";

    EXPECT_THAT(log, testing::Not(testing::HasSubstr(login.passwd)));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr(login.account)));
}

}  // namespace
}  // namespace sandbox
