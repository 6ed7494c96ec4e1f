#pragma once

#include <deque>
#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>

#include "sandbox/game_server.h"
#include "sandbox/player.h"
#include "stage/world.h"
#include "talvek/game_driver.h"
#include "talvek/msg/player_state.h"
#include "talvek/text/string_table.h"
#include "talvek/user/user.h"
#include "tests/support/strict_test.h"

namespace talvek {
class CredentialStore;
}

namespace tests {

// The whole client, logged in at the home screen, with the practice servers in its world. It is Wednesday
// noon (UTC), and the dice fall the same way in every run. docs/testing.md tells more.
//
//     TEST_F(LevelUpTest, NeedsMoney) {
//         player().money = 0;
//         start();
//         driver().tap("PanelHome.btnLevelup");
//         …
//         EXPECT_THAT(driver().dialog(), HasSubstr("Not enough"));
//         EXPECT_EQ(requestCount<CHeroAddExp>(), 0);
//     }
class GameTest : public StrictTest {
  public:
    GameTest();
    ~GameTest() override;
    void TearDown() override;

    // ---- before the start

    // Which sample player `player` and `start` mean: "practice" (the usual one), "master" or "new".
    void playAs(std::string name) { playerName_ = std::move(name); }
    void setWindow(int width, int height);
    void setLanguage(std::int32_t language) { language_ = language; }
    void setProfile(stage::WorldSettings::Profile profile);  // first of all: it makes a new world
    // The server's record of the player. What is changed after the start reaches the client with the next
    // login.
    talvek::SUserInfo& player() { return *account().user; }
    sandbox::Account& account() { return account(playerName_); }
    sandbox::Account& account(const std::string& name);
    // The server's record of one of the player's heroes, and new cards for him.
    talvek::SHeroInfo& hero(const std::string& id);
    talvek::SHeroInfo& addHero(const std::string& dataId, int level = 1);
    talvek::SEquipInfo& addEquip(const std::string& dataId);

    // To the home screen.
    void start();
    // The client is launched, and nothing more: for steps that log in themselves.
    void launch();

    // ---- playing

    talvek::GameDriver& driver();
    sandbox::GameServer& server();
    static talvek::User& user() { return talvek::User::instance(); }  // the client's

    // Steps in words, one a line; and a file of tests/steps/. A step that fails ends the test.
    void play(const std::string& steps);
    void playFile(const std::string& name);
    bool isEnabled(std::string_view button);
    // For the server and the client at once.
    void passHours(double hours);
    // Until a minute past that hour strikes next; the screen stays as it is. The game's day begins at 5.
    void passUntil(int hourOfDay);

    // Each compares the two players first, and ends at the home screen.
    void logInAgain();
    void logInAs(const std::string& name);
    void restart();  // a new world with the same storage and players; references into the old one end
    // The same without comparing or logging in: the game is killed wherever it is, and launched.
    void relaunch();

    // ---- the line

    // What the server has received since the start, also what it never answered.
    template <class Request>
    std::vector<std::shared_ptr<Request>> requests() {
        settle();
        std::vector<std::shared_ptr<Request>> found;
        for (const auto& message : server().received) {
            if (auto request = std::dynamic_pointer_cast<Request>(message))
                found.push_back(std::move(request));
        }
        return found;
    }
    template <class Request>
    int requestCount() {
        return int(requests<Request>().size());
    }
    template <class Request>
    const Request& lastRequest() {
        const auto all = requests<Request>();
        if (all.empty()) throw std::runtime_error("The server has received no such request");
        return *all.back();
    }

    // The next request of this class doesn't reach its handler; it gets this answer, or none.
    template <class Request, class Answer>
    void answerNext(Answer answer) {
        forged_.push_back({&Request::classDescription(), std::make_shared<Answer>(std::move(answer))});
    }
    template <class Request>
    void ignoreNext() {
        forged_.push_back({&Request::classDescription(), nullptr});
    }
    // The server works on, but what it sends stays on the line until it is released or dropped.
    void holdAnswers() { isHolding_ = true; }
    void releaseAnswers();
    void dropAnswers();
    // A message that the client hasn't asked for. It has been handled when this returns.
    template <class Message>
    void push(Message message) {
        send(message);
    }
    // What is held is lost with it. The client logs in again with its next request.
    void cutLink();
    // The client comes back at once, and its login is answered with this status. After a success it has to
    // go back to the cover and look for updates.
    void cutLinkAndAnswerLogin(std::int32_t status);
    // As when the account logs in elsewhere.
    void kick();

  private:
    struct Run;
    struct Forged {
        const talvek::RecordClass* request;
        std::shared_ptr<talvek::NetMessage> answer;
    };

    void makeRun(double wallTime);
    bool onRequest(sandbox::Session& session, const talvek::NetMessage& request);
    bool onAnswer(sandbox::Session& session, const talvek::NetMessage& answer);
    void send(talvek::NetMessage& message);
    void settle();

    const std::filesystem::path folder_;
    const std::shared_ptr<talvek::CredentialStore> secrets_;
    std::unique_ptr<Run> run_;
    std::string playerName_ = "practice";
    int width_ = 540, height_ = 960;
    std::int32_t language_ = talvek::StringTable::EN;
    stage::WorldSettings::Profile profile_ = stage::WorldSettings::Profile::desktop;
    int cardsAdded_ = 0;
    std::deque<Forged> forged_;
    bool isHolding_ = false;
    std::vector<std::shared_ptr<talvek::NetMessage>> held_;
};

}  // namespace tests
