/*
 * Runs the sandbox as a process of its own and plays against it with the fixture's client. A test
 * starts the process, logs in at the port it printed, sends game master commands and then looks at
 * panels and at User. The process lives in real time while the client's clock is stepped, so
 * waiting means sleeping and stepping by turns.
 */
#include <csignal>
#include <cstdio>
#include <fstream>
#include <thread>

#include <nlohmann/json.hpp>
#include <sys/wait.h>

#include "stage/socket.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/msg/gm.h"
#include "talvek/server/server_data.h"
#include "talvek/user/user.h"
#include "tests/support/start_fixture.h"

namespace sandbox {
namespace {

using namespace talvek;
using namespace std::chrono_literals;

// The sandbox's program, which shares neither design data nor clock with the client. It ends by `kill -9`.
class SandboxProcess {
  public:
    // The shell prints its own id, and `exec` then puts the sandbox in its place under that id, so
    // the first number read is the one to kill. If both numbers can't be read, the port goes back
    // to 0 and another attempt follows; after five it stays 0, which a test has to check.
    explicit SandboxProcess(const std::filesystem::path& folder, const std::string& more = {}) {
        // The backup needs the port after the resource server's, which somebody else may have.
        for (int attempt = 0; attempt < 5 && port == 0; ++attempt) {
            if (output_) pclose(output_);
            const std::string command = "echo $$; exec src/sandbox --port 0 --http-port 0 --game " +
                                        (folder.filename() / "game").string() + " --players " +
                                        (folder.filename() / "kept").string() + " " + more;
            output_ = popen(command.c_str(), "r");
            if (std::fscanf(output_, "%d The game server listens on port %d", &id_, &port) != 2) port = 0;
        }
    }
    // The kill comes first because pclose() waits for the process to end. Without a port the id
    // may still be 0, and kill(0, SIGKILL) would hit the test's own process group.
    ~SandboxProcess() {
        if (port != 0) kill(id_, SIGKILL);
        pclose(output_);
    }

    bool isRunning() const {
        // While the process runs, waitid() succeeds and leaves si_pid at 0. WNOWAIT keeps an ended
        // process uncollected, so that pclose() can still fetch it.
        siginfo_t ended{};
        return waitid(P_PID, static_cast<id_t>(id_), &ended, WEXITED | WNOHANG | WNOWAIT) == 0 &&
               ended.si_pid == 0;
    }

    int port = 0;

  private:
    std::FILE* output_ = nullptr;
    int id_ = 0;
};

struct OwnProcessTest : tests::StartFixture {
    // The stepped clock doesn't wait for another process, so this gives it real time.
    void waitUntil(const std::function<bool()>& holds) {
        // With 10 ms of sleep a round, it gives up after 15 seconds or more. The failure ends just
        // this method, so callers that must stop too wrap it in ASSERT_NO_FATAL_FAILURE.
        for (int round = 0; round < 1500 && !holds(); ++round) {
            std::this_thread::sleep_for(10ms);
            client->driver.step(10);
        }
        ASSERT_TRUE(holds());
    }

    // A game master's, which the process has then carried out.
    void command(const std::string& line) {
        bool isDone = false;
        auto& link = client->world.get<TCPLink>();
        // A result other than 0 leaves isDone false, so a refused command shows as a wait that
        // runs out.
        link.addCallback(MessageType::S_GM_COMMAND_RESULT,
                         {this, "result", [&](SGmCommandResult& answer) { isDone = answer.result == 0; }});
        CGmCommand request;
        request.command = line;
        link.sendMsg(request);
        waitUntil([&] { return isDone; });
        // This runs even after a failed wait, and has to: the callback refers to isDone, which
        // ends with this call.
        link.removeCallback(MessageType::S_GM_COMMAND_RESULT);
    }

    void logInAt(const SandboxProcess& process) {
        ASSERT_NE(process.port, 0);
        std::filesystem::remove_all(storage);
        start();
        install("data_bin/ServerManager",
                changed<ServerManager>("data_bin/ServerManager", [&](auto& servers) {
                    for (const auto& [id, server] : servers.mapDesignData) server->port = process.port;
                }));
        client->driver.waitFor("PanelCover.aniStartGame");
        logIn("practice@example.com", "practice");
        waitUntil([] { return User::instance().level > 0; });
        client->driver.waitFor("PanelHome");
    }
};

TEST_F(OwnProcessTest, HasItsOwnRulesAndTimeAndSurvivesAKill) {
    {
        // The end of this block kills the process, so the next one has to get the player from the
        // kept file.
        const SandboxProcess process(folder);
        ASSERT_NO_FATAL_FAILURE(logInAt(process));
        for (const char* line : {"give 11000 experience", "give 2 tea", "give 1 wei12_06", "time 200 days"})
            ASSERT_NO_FATAL_FAILURE(command(line));
        waitUntil([&] { return client->driver.sees("PanelCommonConfirm"); });
        EXPECT_THAT(shown("PanelCommonConfirm"), testing::HasSubstr("Data has been updated"))
            << "other activities for gold have begun";
        // It keeps everything within a second, or as soon as a busy machine lets it.
        ASSERT_NO_FATAL_FAILURE(waitUntil([&] {
            std::ifstream kept(folder / "kept");
            return kept && nlohmann::json::parse(kept).at("clockOffset") > 0;
        }));
        client.reset();
    }
    const SandboxProcess process(folder);
    ASSERT_NO_FATAL_FAILURE(logInAt(process));
    const User& user = User::instance();
    // Practice starts at level 30 with 1200 of 11400 experience: 1200 + 11000 = 12200 reaches
    // level 31. The 3 teas from the start and the 2 given make 5.
    EXPECT_EQ(user.level, 31);
    EXPECT_EQ(user.energy(), user.energyMax());
    EXPECT_EQ(user.usableItems.getAmount("tea"), 5);
    EXPECT_EQ(user.readHeroByDataId("wei12_06").size(), 1u);
    EXPECT_NEAR(Utility::getServerTime() - client->world.get<stage::Clock>().wallTime(),
                200 * ServerClock::day, 10 * ServerClock::minute);
    EXPECT_TRUE(InpourManager::instance().getOpenedInpourActivity()) << "the calendar has followed the clock";
}

// A build removes the game's folder and makes it anew; its files may be as old as before.
TEST_F(OwnProcessTest, OutlivesABuildOfTheGameAndThenAsksForANewLogin) {
    const auto built = folder / "built", old = folder / "old", data = folder / "data";
    // Hard links make a second tree that can be moved about while `game` stays whole, and its
    // files keep their age.
    std::filesystem::copy(
        game, built,
        std::filesystem::copy_options::recursive | std::filesystem::copy_options::create_hard_links);
    const SandboxProcess process(folder, "--game " + (folder.filename() / "built").string());
    ASSERT_NO_FATAL_FAILURE(logInAt(process));
    const auto play = [&] {
        for (const char* line : {"give 1 tea", "give 1 tea"}) ASSERT_NO_FATAL_FAILURE(command(line));
        EXPECT_FALSE(client->driver.sees("PanelCommonConfirm"));
    };
    std::filesystem::rename(built, old);
    play();
    // The folder comes back without its data first, like a build half done. The process must go on
    // serving, and the notice is due once data_bin is there again.
    std::filesystem::rename(old / "data_bin", data);
    std::filesystem::rename(old, built);
    play();
    std::filesystem::rename(data, built / "data_bin");
    waitUntil([&] { return client->driver.sees("PanelCommonConfirm"); });
    EXPECT_THAT(shown("PanelCommonConfirm"), testing::HasSubstr("Data has been updated"));
}

TEST_F(OwnProcessTest, ServesEachWindowUntilTheLastIsClosed) {
    const SandboxProcess process(folder, "--while-used");
    ASSERT_NE(process.port, 0);
    start();
    std::optional<stage::Socket> first, second;
    for (auto* window : {&first, &second}) {
        window->emplace().connect("127.0.0.1", static_cast<std::uint16_t>(process.port));
        ASSERT_NO_FATAL_FAILURE(
            waitUntil([&] { return (*window)->state() == stage::Socket::State::connected; }));
    }
    first.reset();
    // This gives the process real time in which it could end too early.
    std::this_thread::sleep_for(300ms);
    EXPECT_TRUE(process.isRunning());
    second.reset();
    waitUntil([&] { return !process.isRunning(); });
}

}  // namespace
}  // namespace sandbox
