/*
 * Puts one failure at one step of the way in and checks that the player still gets home. A table
 * row names the step, the mishap, the kind of visitor and the text of the dialog. The test sends
 * the row to the routine for the update, the login or the creation of a lord; that routine causes
 * the failure, checks the dialog, restores the network and confirms. The shared ending finishes
 * the creation if it is still open, waits for home and makes sure that no old request is left
 * over.
 */
#include <thread>

#include "stage/clock.h"
#include "stage/stage.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/gm.h"
#include "talvek/msg/login.h"
#include "talvek/msg/user.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/server/server_data.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/user/user.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::HasSubstr;

// The order matters. The first four values are also indices into the paths in spoilUpdate, and the
// test treats whatever comes before login as part of the update.
enum class Step { codeVersion, versionList, pathList, download, login, creation, loginDuringCreation };
// With answerLost the server does the work but its reply gets nowhere; with cutBefore the link is
// already down when the player confirms.
enum class Mishap { cut, silence, refusal, unreachable, answerLost, cutBefore, dataUpdated };
enum class Visitor { player, newcomer };

// The mishap must suit the step, since the routines handle only the pairs that the table uses.
struct BadNetworkCase {
    const char* name;
    Step step;
    Mishap mishap;
    Visitor visitor;
    const char* told;  // by the dialog; null when the player needn't be asked

    friend void PrintTo(const BadNetworkCase& row, std::ostream* out) { *out << row.name; }
};

constexpr const char* unstable = "Unstable network!";
constexpr const char* full = "Server is full";

using enum Step;
using enum Mishap;
using enum Visitor;
const BadNetworkCase badNetworkCases[] = {
    {"CodeVersionCut", codeVersion, cut, player, unstable},
    {"CodeVersionSilent", codeVersion, silence, player, unstable},
    {"CodeVersionRefused", codeVersion, refusal, player, unstable},
    {"VersionListCut", versionList, cut, player, unstable},
    {"VersionListSilent", versionList, silence, player, unstable},
    {"VersionListRefused", versionList, refusal, player, unstable},
    {"PathListCut", pathList, cut, player, unstable},
    {"PathListSilent", pathList, silence, player, unstable},
    {"PathListRefused", pathList, refusal, player, unstable},
    {"DownloadCut", download, cut, player, unstable},
    {"DownloadSilent", download, silence, player, unstable},
    {"DownloadRefused", download, refusal, player, unstable},
    {"LoginUnreachable", login, unreachable, player, unstable},
    {"LoginCut", login, cut, player, unstable},
    {"LoginSilent", login, silence, player, unstable},
    {"LoginRefused", login, refusal, player, full},
    {"NewcomersLoginCut", login, cut, newcomer, unstable},
    {"NewcomersLoginSilent", login, silence, newcomer, unstable},
    {"NewcomersLoginRefused", login, refusal, newcomer, full},
    {"CreationCut", creation, cut, newcomer, unstable},
    {"CreationSilent", creation, silence, newcomer, unstable},
    {"CreationRefused", creation, refusal, newcomer, "You can't create the role"},
    {"CreationDoneButAnswerLost", creation, answerLost, newcomer, unstable},
    {"CreationOverACutLink", creation, cutBefore, newcomer, nullptr},
    {"CreationWhileDataIsUpdated", creation, dataUpdated, newcomer, "Data has been updated"},
    {"ReconnectionInCreationCut", loginDuringCreation, cut, newcomer, unstable},
    {"ReconnectionInCreationSilent", loginDuringCreation, silence, newcomer, unstable},
    {"ReconnectionInCreationRefused", loginDuringCreation, refusal, newcomer, full},
};

// Something goes wrong at one step of the way in. The player is told, the network recovers, and he comes home
// by the buttons that he sees.
struct BadNetworkTest : tests::StartFixture, testing::WithParamInterface<BadNetworkCase> {
    static constexpr const char* typedName = "Liu Mei";
    const BadNetworkCase& row = GetParam();
    // The lord whom the player has confirmed is founded, if not at once, then after the next login.
    const bool isFoundedAtOnce = row.mishap == answerLost || row.mishap == cutBefore ||
                                 (row.step == loginDuringCreation && row.mishap != refusal);

    stage::Driver& driver() { return client->driver; }
    sandbox::GameServer& server() { return client->server; }
    // Assumes a single client; at throws if nobody is connected.
    sandbox::Session& session() { return *server().sessions().at(0); }
    auto count(std::int32_t number) {
        return std::ranges::count(server().received, number, [](const auto& sent) { return sent->msgNum; });
    }

    void spoilUpdate() {
        using Failure = sandbox::ResourceServer::FaultInjection::Failure;
        // Indexed by the step: code version, version list, path list and download.
        const char* const paths[] = {"versions/codeVersion", "versions/version", "versions/v2", "notes.txt"};
        // The offered files form a chain. The version list adds v2, v2 names notes.txt, and that
        // file holds the new content, so the update has to pass all four steps.
        offer("versions/version", "v1\nv2\n");
        offer("versions/v2", "notes.txt\n");
        offer("notes.txt", "new");
        // Has to be announced before the start, since the complaint comes while the update runs.
        expectComplaint(row.step == codeVersion ? "code version check fail!" : "The update has failed.");
        start();
        auto& faults = client->resources.faults();
        const auto& asked = client->resources.requestedPaths();
        faults.failing = {paths[int(row.step)]};
        faults.failure = row.mishap == cut       ? Failure::cut
                         : row.mishap == silence ? Failure::silence
                                                 : Failure::error;
        // The driver would wait for a silent download in real time, so the clock is moved here.
        std::size_t seen = 0;
        for (int frame = 0; frame < 5000 && !driver().sees("PanelCommonConfirm"); ++frame) {
            // Only a request that is new in this frame and goes to the failing path can hang. Its
            // long leap of the clock replaces the real wait; other frames move by 50, so nothing
            // else runs out of time.
            const bool hangs =
                row.mishap == silence && asked.size() > seen && faults.failing.contains(asked.back());
            seen = asked.size();
            client->world.get<stage::Clock>().step(hangs ? 30'001 : 50);
            client->stage.frame(stage::Stage::Look::undrawn);
            // A short real pause lets the transfer go on between frames, as the game's clock is
            // moved by hand here.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        expectToBeTold();
        // The fault has to go before the confirmation, because that starts the next attempt.
        faults.failing.clear();
        confirm();
        driver().waitFor("PanelCover.aniStartGame");
        // Proves that the repeated update was carried out and not just skipped.
        EXPECT_EQ(stored("notes.txt"), "new");
        enterAccount();
    }

    void enterAccount() {
        if (row.visitor == player) return logIn("practice@example.com", "practice");
        logIn("newcomer@example.com", "secret");
    }

    // The server gets the request that `send` causes, and the mishap takes the answer's place.
    void spoil(std::int32_t number, const std::function<void()>& send) {
        // The server records the request but doesn't answer it, which leaves room for the mishap.
        // The old messages are cleared so that the wait below can't end on an earlier one.
        server().ignored = {number};
        server().received.clear();
        send();
        driver().until([&] { return count(number) > 0; }, "the request");
        // From here on the server answers again, so the attempt after the dialog can succeed.
        server().ignored.clear();
        if (row.mishap == answerLost) {
            // The account is put back on the closed session so that the handler can still do its
            // work. The lord is thereby founded, while the reply has no link to go out on.
            const auto account = session().account;
            const auto request = server().received.back();
            const auto kept = server().sessions().at(0);
            kept->disconnect();
            kept->account = account;
            server().handlers().answer(*kept, *request);
        } else if (row.mishap == cut) {
            server().disconnectAll();
        } else if (row.mishap == silence) {
            // Checks both sides of the client's patience: after 17,000 there is no dialog yet, and
            // a little over 1,000 later it must be there.
            driver().step(17'000);
            EXPECT_FALSE(driver().sees("PanelCommonConfirm"));
            driver().step(1000);
        } else if (number == MessageType::C_LOGIN) {
            SLoginResponse answer;
            // Sent in place of the real answer, this makes the login fail although the link is
            // fine.
            answer.stats = SLoginResponse::SERVER_OVERLOAD;
            session().send(answer);
        } else {
            SUserCreateResponse answer;
            answer.status = SUserCreateResponse::ERROR_CREATE_FAIL;
            session().send(answer);
        }
        expectToBeTold();
        confirm();
    }

    void spoilLogin() {
        startToCover();
        if (row.mishap != unreachable) return spoil(MessageType::C_LOGIN, [&] { enterAccount(); });
        // Copied before the change, so that the working server can be selected again further down.
        const ServerInfo real = GameMain::instance().serverInfo();
        // Nothing is expected to answer at this port, so the connection itself fails and no
        // request arrives that spoil could wait for.
        ServerManager::instance().mapDesignData.at("fresh")->port = 1;
        PreGameModule::instance().setCurrentServerInfo("fresh");
        enterAccount();
        driver().waitFor("PanelCommonConfirm");
        NetMessageHelper::sendMsg(CGmCommand());  // with no attempt left, it must not cover the dialog
        expectToBeTold();
        // Put back before the confirmation, since the next attempt goes to the selected server.
        GameMain::instance().setSelectedServerInfo(real);
        confirm();
    }

    void spoilCreation() {
        startToCover();
        enterAccount();
        typeName();
        if (row.mishap == dataUpdated) {
            // Sends the player back to the cover while he is still typing. He comes in again by a
            // tap, and the test then repeats the creation from the start.
            server().askForNewLogins();
            expectToBeTold();
            confirm();
            driver().waitFor("PanelCover.aniStartGame");
            driver().step(500);
            driver().tap(stage::Point{320, 300});
            return;
        }
        // The link goes down before the kingdom is confirmed, so the client must log in again
        // before its creation request can go out.
        if (row.step == loginDuringCreation || row.mishap == cutBefore) server().disconnectAll();
        if (row.mishap == cutBefore) {
            // The client should reconnect and deliver the request by itself. No dialog is
            // expected, which is why this row has no text and skips expectToBeTold.
            chooseKingdom();
            driver().step(2000);
        } else {
            // During a reconnection the spoiled request is the login, though the same buttons set
            // it off.
            spoil(row.step == creation ? MessageType::C_USER_CREASTE_REQUEST : MessageType::C_LOGIN,
                  [&] { chooseKingdom(); });
        }
        // If the lord isn't founded yet, the form must still be there with the name that was
        // typed.
        if (!isFoundedAtOnce) EXPECT_EQ(shown("txt_name"), typedName);
    }

    void typeName() {
        driver().waitFor("PanelCreateUser");
        driver().step(1500);
        // Sets the name in the form directly instead of typing it key by key.
        UIMain::instance()
            .getClientPanel<PanelCreateUser>("PanelCreateUser")
            .userCreate()
            ->setUserName(typedName);
    }

    void chooseKingdom() {
        driver().tap("btn_name_confirm");
        // The prompt may take long to come, since the client may have to reconnect first.
        driver().waitFor("prompt", 20'000);
        driver().tap(stage::Point{320, 500});
        driver().step(2000);
        driver().tap("alliance_wu");
        driver().step(3000);
        driver().tap("btn_alliance_confirm");
    }

    void expectToBeTold() {
        // Gives the dialog time to open. The row must have a text here, because a null pointer
        // can't be searched for.
        driver().step(700);
        EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr(row.told));
        EXPECT_FALSE(driver().sees("ConnectingAnimation"));
    }

    void confirm() {
        driver().tap("BtnConfirm");
        driver().step(800);
    }
};

TEST_P(BadNetworkTest, ThePlayerStillComesHome) {
    if (row.step < login) {
        spoilUpdate();
    } else if (row.step == login) {
        spoilLogin();
    } else {
        spoilCreation();
    }
    // A newcomer whose lord wasn't founded on the first try goes through the creation now,
    // including one whose trouble came at the login and who hasn't seen the form before.
    if (row.visitor == newcomer && !isFoundedAtOnce) {
        typeName();
        chooseKingdom();
    }
    driver().waitFor("PanelHome");
    EXPECT_EQ(User::instance().nickname, row.visitor == player ? "Practice" : typedName);

    // Nothing stale is left to go out, and the next request survives a cut link.
    server().disconnectAll();
    driver().step(100);
    // Cleared after the cut, so the counts below cover only what goes out over the new link.
    server().received.clear();
    NetMessageHelper::sendMsg(CGmCommand());
    driver().step(1000);
    // A creation request that was still queued would show up here, after the reconnection.
    EXPECT_EQ(count(MessageType::C_USER_CREASTE_REQUEST), 0);
    // Exactly one: the command must be neither lost with the old link nor sent twice.
    EXPECT_EQ(count(MessageType::C_GM_COMMAND), 1);
    EXPECT_TRUE(driver().sees("PanelHome"));
    EXPECT_FALSE(driver().sees("ConnectingAnimation"));
    EXPECT_FALSE(driver().sees("PanelCommonConfirm"));
}

// Uses the row's name for the test, so a failure tells the step and the mishap at once.
INSTANTIATE_TEST_SUITE_P(WayIn, BadNetworkTest, testing::ValuesIn(badNetworkCases),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace talvek
