// The practice servers as a program of their own: start it, then play against it.
#include <charconv>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <iostream>
#include <optional>
#include <random>
#include <thread>

#include "sandbox/calendar.h"
#include "sandbox/design_data.h"
#include "sandbox/game_server.h"
#include "sandbox/resource_server.h"
#include "stage/event_loop.h"
#include "stage/files.h"
#include "stage/world.h"

namespace {

constexpr const char* usage =
    "sandbox [--game FOLDER] [--players FILE] [--port N] [--seed N] [--while-used]\n"
    "        [--resources FOLDER] [--http-port N] [--slow MILLISECONDS] [--fail PATH]\n"
    "  The game server knows the rules from the game's FOLDER and keeps its players in a FILE.\n"
    "  It moves the dates of the events in that folder to the present.\n"
    "  With a seed, its chances fall the same way in every run.\n"
    "  --while-used ends the servers once the last connection to the game server is closed.\n"
    "  The resource server offers updates from a FOLDER, \"resources\" in the game's if none is named.\n"
    "  A backup with the same files listens one port further on. Whoever plays while a version is\n"
    "  published is asked to log in again.\n"
    "To see how the client copes when the resource server (but not its backup) is in trouble:\n"
    "  --slow  every file takes so long\n"
    "  --fail  files whose path begins so can't be had: \"versions/v2\", or \"\" for all\n";

// The signal handler sets it and the loop in run reads it. A handler may do very little, but
// writing to a variable of this type is allowed.
volatile std::sig_atomic_t isOver = 0;

// What the command line can set, with the values that hold when it says nothing. Without a
// resources folder, run takes the one inside the game's folder.
struct Options {
    std::filesystem::path game = ".", players = "players.json";
    std::optional<std::filesystem::path> resources;
    std::uint16_t port = 7100, httpPort = 7180;
    std::optional<std::uint64_t> seed;
    bool isForUsers = false;
    double slow = 0;
    // Optional, because an empty text has a meaning of its own: no option fails nothing, while ""
    // fails all files.
    std::optional<std::string> fail;
};

// The whole text must be a number that the type can hold. For a port, "7100" passes; "71x" is
// refused for its rest, "70000" for its size, and "-1" because an unsigned type takes no sign.
template <class Number>
Number number(std::string_view text) {
    Number result = 0;
    const auto end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, result);
    if (error != std::errc() || rest != end) throw std::invalid_argument("this is no fitting number");
    return result;
}

// Options come as pairs of name and value, apart from --while-used. If one is named twice, the
// later value holds.
Options read(const std::vector<std::string>& arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        // The one option without a value, so it has to be dealt with before the next word is taken
        // for one.
        if (name == "--while-used") {
            options.isForUsers = true;
            continue;
        }
        if (i + 1 == arguments.size()) throw std::invalid_argument(name + " stands alone");
        // This moves the index on to the value, and the loop then steps to the next name. The
        // value is taken as it is, so in "--port --seed" the second word is read as a port and
        // refused.
        const std::string& value = arguments[++i];
        if (name == "--game") {
            options.game = value;
        } else if (name == "--players") {
            options.players = value;
        } else if (name == "--port") {
            options.port = number<std::uint16_t>(value);
        } else if (name == "--seed") {
            options.seed = number<std::uint64_t>(value);
        } else if (name == "--resources") {
            options.resources = value;
        } else if (name == "--http-port") {
            options.httpPort = number<std::uint16_t>(value);
        } else if (name == "--slow") {
            options.slow = number<std::uint32_t>(value);
        } else if (name == "--fail") {
            options.fail = value;
        } else {
            throw std::invalid_argument("there is no option " + name);
        }
    }
    return options;
}

// For a file that isn't there this gives the smallest time there is instead of throwing. The loop
// in run relies on that to tell whether the list of versions exists.
std::filesystem::file_time_type lastChange(const std::filesystem::path& file) {
    std::error_code missing;
    return std::filesystem::last_write_time(file, missing);
}

// Whoever has started the servers for his game may be gone before he has connected.
bool isLeft(const sandbox::GameServer& server) {
    using std::chrono::steady_clock;
    // Both values last from call to call. The 20 seconds begin with the first call, when the loop
    // first has nothing to do, and they count only until somebody has connected; after that, the
    // servers are left as soon as no session remains.
    static bool wasUsed = false;
    static const auto start = steady_clock::now();
    if (!server.sessions().empty()) wasUsed = true;
    return server.sessions().empty() && (wasUsed || steady_clock::now() - start > std::chrono::seconds(20));
}

// Sets up the files, the design data and the servers, then loops until a signal comes or the
// players have left. The servers and the world are locals, so they are taken down in reverse order
// when this returns.
void run(const Options& options) {
    // Published design data stands in for the installed one, as it will on the players' devices.
    const auto folder = options.resources.value_or(options.game / "resources");
    stage::World world({options.game, folder});
    sandbox::loadDesignData();
    sandbox::GameServer server(options.port, options.players);
    // Without a seed, the chances of a run start from a random number.
    server.dice.seed(options.seed.value_or(std::random_device()()));

    const sandbox::ResourceServer resources(folder, options.httpPort);
    resources.faults().delay = options.slow;
    if (options.fail) resources.faults().failing = {*options.fail};
    // The backup gets no faults, so a client can still turn to it while the first one is slow or
    // failing. Its port follows from the one that the first really has.
    const sandbox::ResourceServer backup(folder, static_cast<std::uint16_t>(resources.port() + 1));

    stage::Files game(options.game, options.game);
    sandbox::moveInstalledCalendar(server.clock, game);
    double calendarMovedAt = server.clock.now();

    std::cout << "The game server listens on port " << server.port() << ", the resource server on port "
              << resources.port() << " and its backup on port " << backup.port() << "." << std::endl;
    auto& loop = world.get<stage::EventLoop>();
    const auto versions = folder / "versions/version";
    // Stays set until the new data can be loaded, which may take many rounds of the loop.
    bool isOutdated = false;
    for (auto published = lastChange(versions); !isOver;) {
        // Waiting events go first: the checks below are reached only when there was nothing to
        // handle, and the short sleep keeps an idle server from using up a processor.
        if (loop.poll()) continue;
        if (options.isForUsers && isLeft(server)) break;
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        // At once, too, when a game master has moved the clock.
        if (std::abs(server.clock.now() - calendarMovedAt) >= sandbox::ServerClock::second) {
            // The mark is added to and not overwritten, so a change noticed earlier isn't lost
            // while its files are still missing.
            isOutdated |= sandbox::moveInstalledCalendar(server.clock, game);
            calendarMovedAt = server.clock.now();
        }
        // A build removes the game's folder first, writes the list of its data last, and may leave all files
        // as old as they were. Until they are there, the data that is known serves.
        const auto newest = lastChange(versions);
        // Any difference counts, not just a later time. If the file goes and comes back with its
        // old time, that makes two changes, and the first has already set the mark.
        isOutdated |= newest != std::exchange(published, newest);
        const bool isThere = newest != std::filesystem::file_time_type::min();
        if (!isOutdated || !isThere || !stage::Files().exists("data_bin/list.txt")) continue;
        isOutdated = false;
        sandbox::moveInstalledCalendar(server.clock, game);  // or a build's would ask for a second login
        // The order matters: the new data replaces the old, its dates are moved to the present,
        // and only then are the players asked to log in again, so that they meet the finished
        // state.
        sandbox::loadDesignData();
        sandbox::moveCalendar(server.clock);
        server.askForNewLogins();
    }
}

}  // namespace

int main(int count, char** arguments) {
    // The handler does no more than set the flag. The loop sees it on its next round, and run ends
    // in the ordinary way.
    for (const int ending : {SIGINT, SIGTERM, SIGHUP}) std::signal(ending, [](int) { isOver = 1; });
    const std::vector<std::string> words(arguments + 1, arguments + count);
    // Only when it stands alone. Next to other words, --help is refused like any unknown option,
    // which shows the usage too, but as an error.
    if (words == std::vector<std::string>{"--help"}) {
        std::cout << usage;
        return 0;
    }
    try {
        run(read(words));
        return 0;
    } catch (const std::invalid_argument& error) {
        // This has to stand before the general case, which would otherwise catch it as well and
        // leave out the usage.
        std::cerr << "That isn't understood: " << error.what() << ".\n" << usage;
    } catch (const std::exception& error) {
        std::cerr << "The practice servers can't run: " << error.what() << "\n";
    }
    return 1;
}
