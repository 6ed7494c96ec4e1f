/*
 * Checks what the client does when a login is refused, left unanswered or aimed at a server under
 * repair: the text of the dialog, whether a session stays open, and where the player's next tap
 * leads. The tests work the screens through client->driver and play the server through
 * client->server, where they push refusals into the open session or have login requests ignored.
 */
#include "talvek/login/login_module.h"

#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/gm.h"
#include "talvek/server/server_data.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::HasSubstr;

struct LoginTest : tests::StartFixture {
    // Leaves the client at home with an accepted login, so that session() has something to return.
    void comeHome() {
        startToCover();
        logIn("practice@example.com", "practice");
        client->driver.waitFor("PanelHome");
        client->driver.step(500);
    }
    // Throws when nobody is connected. Each refusal closes the session, so the tests fetch it anew
    // instead of keeping the reference.
    sandbox::Session& session() { return *client->server.sessions().at(0); }
    // Goes through everything received and keeps the token of the last login, or an empty string
    // if there was none.
    std::string lastToken() const {
        std::string token;
        for (const auto& message : client->server.received) {
            if (const auto* login = dynamic_cast<const CMsgLogin*>(message.get())) token = login->token;
        }
        return token;
    }
};

TEST_F(LoginTest, TellsWhyItWasRefusedAndTriesAgain) {
    comeHome();
    auto& driver = client->driver;
    using Answer = SLoginResponse;
    constexpr struct {
        Answer::Status status;
        const char* text;
        // True where confirming the dialog is itself enough to log in again. Otherwise the client
        // stays offline until it has something to send.
        bool mayAskAgain;
    } refusals[] = {
        {Answer::WRONG_PASSWD, "Password error!", false},
        {Answer::WRONG_ACCOUNT, "Account Error!", false},
        {Answer::WRONG_USER, "Role information error!", false},
        {Answer::WRONG_REPEAT_LOGIN, "Repeated login error for the role!", false},
        {Answer::REFUSED_BY_SERVER, "Please wait patiently.", true},
        {Answer::SERVER_OVERLOAD, "Server is full", true},
    };
    for (const auto& [status, text, mayAskAgain] : refusals) {
        SCOPED_TRACE(text);
        SLoginResponse answer;
        answer.stats = status;
        // The text doubles as a token that differs from row to row. The client has to keep it even
        // from a refusal, so after "Server is full" the next login must carry "Server is full".
        answer.token = text;
        session().send(answer);
        driver.step(500);
        EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr(text));
        EXPECT_TRUE(client->server.sessions().empty());
        driver.tap("BtnConfirm");
        driver.step(800);
        EXPECT_EQ(client->server.sessions().empty(), !mayAskAgain);
        // A message sent without a session makes the client log in first, and that login is the
        // one counted below.
        if (!mayAskAgain) NetMessageHelper::sendMsg(CGmCommand());  // whatever he does next
        driver.step(800);
        // An assertion, because the next row's session() needs this connection.
        ASSERT_EQ(client->server.sessions().size(), 1);
        EXPECT_EQ(lastToken(), text);
        EXPECT_TRUE(driver.sees("PanelHome"));
        EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    }
}

TEST_F(LoginTest, AMistypedPasswordIsTypedAgain) {
    startToCover();
    logIn("practice@example.com", "mistyped");
    auto& driver = client->driver;
    driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Password error!"));
    driver.tap("BtnConfirm");
    driver.step(600);
    // The form comes back with the account still filled in, so only the password has to be typed
    // again.
    EXPECT_EQ(shown("inputAccount"), "practice@example.com");
}

TEST_F(LoginTest, AfterARefusalTheNextLoginIsWaitedForAsTheFirstOne) {
    startToCover();
    logIn("practice@example.com", "mistyped");
    auto& driver = client->driver;
    driver.step(600);
    // From here on logins go unanswered, so the second attempt can end only by the client's own
    // time-out.
    client->server.ignored = {MessageType::C_LOGIN};
    driver.tap("BtnConfirm");
    driver.step(5000);  // an account is entered only so often
    driver.type("inputPassword", "practice");
    driver.tap("PanelAccountInput.login");
    driver.step(100);
    driver.tap(stage::Point{320, 300});
    EXPECT_TRUE(driver.sees("ConnectingAnimation"));
    // Long enough for the time-out, after which the dialog has to take the place of the waiting
    // sign.
    driver.step(25'000);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Unstable network!"));
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
}

TEST_F(LoginTest, AFullServerLetsHimChooseAnother) {
    startToCover();
    // Keeps the server from accepting the login, so that the refusal pushed below is the first
    // answer the client gets.
    client->server.ignored = {MessageType::C_LOGIN};
    logIn("practice@example.com", "practice");
    auto& driver = client->driver;
    driver.step(600);
    SLoginResponse answer;
    answer.stats = SLoginResponse::SERVER_OVERLOAD;
    session().send(answer);
    driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Server is full"));
    // Confirming would try the same server again, as the table of refusals above shows. Going back
    // must leave the choice of servers within reach.
    driver.tap("BtnBack");
    driver.step(600);
    driver.tap("btnSelect");
    driver.waitFor("PanelSelectServer");
}

TEST_F(LoginTest, AServerUnderRepairIsEnteredOnlyOnPurpose) {
    // Not startToCover(), because the changed table has to be installed before the client arrives
    // at the cover.
    start();
    install("data_bin/ServerManager",
            changed<ServerManager>("data_bin/ServerManager", [](ServerManager& servers) {
                servers.mapDesignData["fresh"]->status = Constant::STATUS_MAINTAIN;
            }));
    auto& driver = client->driver;
    driver.waitFor("PanelCover.aniStartGame");
    logIn("practice@example.com", "practice");
    driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Server is under maintenance."));
    driver.tap("BtnBack");
    driver.step(600);
    // Turning the question down must leave neither a session nor a waiting sign behind.
    EXPECT_TRUE(client->server.sessions().empty());
    EXPECT_FALSE(driver.sees("ConnectingAnimation"));
    // The second attempt raises the question again, and this time confirming it leads home in
    // spite of the status.
    driver.tap(stage::Point{320, 300});
    driver.step(600);
    driver.tap("BtnConfirm");
    driver.waitFor("PanelHome");
}

}  // namespace
}  // namespace talvek
