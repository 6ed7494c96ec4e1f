/*
 * Checks what a player sees while a request waits for its server, over a socket to a local
 * GameServer. BindModule asks through ConfirmModule, sends on yes and opens another dialog if the
 * answer is a refusal. The server ignores the request, so a test decides through answer() when a
 * reply comes, or sends none and lets the link be given up.
 */
#include "sandbox/game_server.h"
#include "sandbox/session.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/system.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

// A feature that asks before it sends, and tells when the server refuses.
struct BindModule : Module {
    BindModule() { addCallback(MessageType::S_SYSTEM_BIND_ACCOUNT_RESPONSE, &BindModule::onAnswer); }
    void ask() {
        ConfirmUiData question;
        question.titleStr = "Bind?";
        question.yesCallBack = {this, &BindModule::send};
        question.noCallBack = {this, "no", [] {}};
        ConfirmModule::instance().showConfirmPanel(question);
    }
    void send() { NetMessageHelper::sendMsg(CSystemBindAccountRequest()); }
    void onAnswer(SSystemBindAccountResponse& answer) {
        if (answer.status < 0) ConfirmModule::instance().showSimpleConfirmPanel("Refused", "Try another.");
    }
};

struct WaitingTest : testing::Test {
    tests::ShellWorld home;
    stage::Driver& driver = home.driver;
    sandbox::GameServer server;
    TCPLink& link = home.world.get<TCPLink>();
    BindModule module;

    WaitingTest() {
        // Ignored requests are still noted in received, which is what requests() counts.
        server.ignored = {MessageType::C_SYSTEM_BIND_ACCOUNT_REQUEST};
        link.addCallback(MessageType::S_SYSTEM_BIND_ACCOUNT_RESPONSE, &module);
        link.connect("127.0.0.1", server.port());
        // answer() takes the server's first session, so it is not enough that the link's own side
        // is connected.
        driver.until([&] { return link.isConnected() && !server.sessions().empty(); }, "connected");
    }
    void answer(SSystemBindAccountResponse::Status status) {
        SSystemBindAccountResponse response;
        response.status = status;
        server.sessions().front()->send(response);
        driver.step(100);
    }
    auto requests() const {
        return std::ranges::count(server.received, int(MessageType::C_SYSTEM_BIND_ACCOUNT_REQUEST),
                                  [](const auto& message) { return message->msgNum; });
    }
};

TEST_F(WaitingTest, ASlowAnswerKeepsThePlayerWaitingAndARefusalIsTold) {
    module.ask();
    driver.step(400);
    // Two taps with no pause between them may send one request, not two.
    driver.doubleTap("BtnConfirm", 0);
    driver.step(80);
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    // The waiting sign comes late, between 80 and 180 ms after the tap, so a quick answer shows
    // none.
    driver.step(100);
    EXPECT_TRUE(driver.sees("ConnectingAnimation"));
    EXPECT_EQ(requests(), 1);

    module.ask();
    driver.step(800);
    ASSERT_TRUE(driver.sees("BtnConfirm"));
    EXPECT_THROW(driver.tap("BtnConfirm"), stage::Driver::Failure) << "the wait takes every tap";
    // A tap by position lands on whatever lies on top, so here it meets the wait and sends
    // nothing.
    driver.tap(driver.middleOf("BtnConfirm"));
    EXPECT_EQ(requests(), 1);

    answer(SSystemBindAccountResponse::STATUS_FAIL_EMAIL_EXIST);
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    driver.step(400);
    EXPECT_NE(driver.text("layer0").find("Refused"), std::string::npos);
    // One tap leaves no dialog at all, the question asked during the wait included.
    driver.tap("BtnConfirm");
    driver.step(400);
    EXPECT_FALSE(driver.sees("PanelCommonConfirm"));
}

TEST_F(WaitingTest, AServerThatStaysSilentIsTakenForLost) {
    LoginModule::instance().initModule(home.ui);
    // Sent without the question, since what matters here is the silence that follows.
    module.send();
    driver.step(18'500);
    EXPECT_FALSE(link.isConnected());
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    EXPECT_NE(driver.text("layer0").find("Unstable network!"), std::string::npos);
}

}  // namespace
}  // namespace talvek
