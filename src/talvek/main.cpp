// The client's program: finds its folders, opens the window and runs until it is closed.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>

#include "sandbox/device.h"
#include "sandbox/local_servers.h"
#include "stage/extension.h"
#include "stage/link_inbox.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/util/properties.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game_driver.h"
#include "talvek/login/credential_store.h"
#include "talvek/platform/wyrta_toolkit_manager.h"
#include "talvek/talvek_shell.h"

namespace {

// What the command line has chosen, with the values that hold without it. An empty text means that
// the option wasn't given, and run() decides by that.
struct Options {
    // storage stays empty only until read() has filled in the default.
    std::filesystem::path game = "game", storage;
    std::string steps;     // a file, or "-" for standard input
    std::string practice;  // where the practice device keeps its purchases
    std::string link;      // the link that has started the game
    stage::WorldSettings::Profile profile = stage::WorldSettings::Profile::desktop;
    std::string players;   // the file of a practice server inside this program
    std::string pictures;  // where steps save them
    std::int32_t language = talvek::StringTable::EN;
    bool isDevelopment = false;
    int width = 540, height = 960;
};

// Thrown as the text of an exception, so main() prints it to the error stream and ends with 1.
constexpr const char* usage =
    "talvek [--game FOLDER] [--storage FOLDER] [--size WIDTHxHEIGHT] [--steps FILE|-]\n"
    "       [--practice FILE] [--link ADDRESS] [--profile desktop|android]\n"
    "       [--language en|chs|cht|jp] [--sandbox FILE] [--pictures FOLDER] [--development]\n"
    "  --storage is a folder for the game alone, which may empty it at any time.\n"
    "  --language is that of the texts: English, simplified or traditional Chinese, or Japanese.\n"
    "  --steps plays without a display: it reads what to do from a file or from the keyboard.\n"
    "  --pictures is where the steps save theirs.\n"
    "  --sandbox plays against practice servers inside this program; they keep their players in the file.\n"
    "  --development shows the frame rate and a detailed log.\n"
    "  --practice gives the device a shop that takes no money; it keeps open purchases in the file.\n";

// Also the check of the option: a word that isn't a key here leads to the usage text.
const std::map<std::string, std::int32_t> languages = {
    {"chs", talvek::StringTable::CHS},
    {"cht", talvek::StringTable::CHT},
    {"en", talvek::StringTable::EN},
    {"jp", talvek::StringTable::JP},
};

// An empty variable counts as one that isn't set. With HOME=/home/user alone the result is
// /home/user/.local/share/talvek/storage; with neither variable it lies in the folder for
// temporary files.
std::filesystem::path defaultStorage() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::filesystem::path base = data && *data   ? std::filesystem::path(data)
                                       : home && *home ? std::filesystem::path(home) / ".local/share"
                                                       : std::filesystem::temp_directory_path();
    return base / "talvek" / "storage";
}

Options read(int argc, char** argv) {
    Options options;
    for (int i = 1; i < argc; ++i) {
        const std::string_view name = argv[i];
        // The one option without a value, so it is dealt with before the next argument is taken.
        if (name == "--development") {
            options.isDevelopment = true;
            continue;
        }
        // From here on each name needs a value, and the last argument has none after it.
        if (i + 1 == argc) throw std::invalid_argument(usage);
        const std::string value = argv[++i];
        if (name == "--game") {
            options.game = value;
        } else if (name == "--storage") {
            options.storage = value;
        } else if (name == "--steps") {
            options.steps = value;
        } else if (name == "--practice") {
            options.practice = value;
        } else if (name == "--sandbox") {
            options.players = value;
        } else if (name == "--pictures") {
            options.pictures = value;
        } else if (name == "--link") {
            options.link = value;
        } else if (name == "--profile" && (value == "desktop" || value == "android")) {
            using Profile = stage::WorldSettings::Profile;
            // Another word for the profile fails the condition above and ends in the last branch,
            // like an unknown option.
            options.profile = value == "android" ? Profile::android : Profile::desktop;
        } else if (name == "--language" && languages.contains(value)) {
            options.language = languages.at(value);
        } else if (name == "--size") {
            // Both numbers must be read: "800x600" gives 2, while "800" gives 1 and is refused, as
            // is a side of 0.
            if (std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) != 2 ||
                options.width < 1 || options.height < 1) {
                throw std::invalid_argument(usage);
            }
        } else {
            throw std::invalid_argument(usage);
        }
    }
    options.storage =
        options.storage.empty() ? defaultStorage() : talvek::Properties::takeFolder(options.storage);
    return options;
}

// The inbox lies beside the storage folder, since the game empties that.
std::filesystem::path inboxOf(const Options& options) {
    // += lengthens the last name instead of going a level deeper: /data/storage becomes
    // /data/storage.links. The path is made absolute so that it no longer depends on the current
    // folder.
    auto place = std::filesystem::absolute(options.storage);
    place += ".links";
    return place;
}

// Lets the game start itself anew: the program goes on with another world.
struct Restart : stage::Extension {
    // Only takes a note. The world that calls is still at work and can't be replaced from within,
    // so main() builds the next one when run() has returned.
    std::string call(std::string_view, const std::vector<Argument>&) override {
        isWanted = true;
        return {};
    }
    bool isWanted = false;
};

// Holds a stepped clock while a server in another program works on an answer. The socket alone waits only
// for the first bytes, which may be a push, and not long enough for a busy machine.
struct OutsideAnswers : stage::EventLoop::Member {
    bool busy() const override { return talvek::NetMessageHelper::isAwaitingServer(); }
};

// Steps go on where a restart of the game has interrupted them.
int run(const Options& options, const std::shared_ptr<Restart>& restart, std::istream& steps) {
    std::filesystem::create_directories(options.storage);
    // Without steps there is a player at a real window; with them the game runs unseen.
    const bool seen = options.steps.empty();
    using Audience = stage::WorldSettings::Audience;
    // Declared first and so destroyed last: the shell, the inbox and the driver below are gone
    // before their world.
    stage::World world(
        {options.game, options.storage, options.profile, seen ? Audience::player : Audience::camera});
    talvek::Constant::run().DEVELOPMENT_MODE = options.isDevelopment;
    auto& stage = world.get<stage::Stage>();
    stage.open({"Talvek", options.width, options.height,
                seen ? stage::Stage::Window::Screen::real : stage::Stage::Window::Screen::none});

    // A trial leaves the user's own remembered password alone.
    std::optional<sandbox::LocalServers> servers;
    if (options.players.empty()) {
        world.put<talvek::CredentialStore>(std::make_shared<talvek::Keyring>());
    } else {
        // The variable stands above the shell, so the servers also outlive it at the end of the
        // run.
        servers.emplace(options.players);
    }
    // The same object goes into each new world, and main() holds it too, so its flag outlasts the
    // world that has set it.
    world.get<stage::Extensions>().add(talvek::WyrtaToolkitManager::EXTENSION_ID, restart);
    if (!options.practice.empty()) sandbox::addPracticeDevice(options.practice);
    // Shell and inbox aren't used again by name, but they need one: a temporary would be gone at
    // the semicolon, before the game runs.
    const talvek::TalvekShell shell(options.link, options.language);
    const stage::LinkInbox inbox(inboxOf(options));

    if (seen) {
        stage.run();
        return 0;
    }
    const bool isTyped = options.steps == "-";
    std::optional<OutsideAnswers> outsideAnswers;
    // With practice servers inside this program there is no other program to wait for.
    if (!servers) outsideAnswers.emplace();
    talvek::GameDriver driver(stage);
    driver.picturesFolder = options.pictures;
    // Someone at the keyboard can go on after a mistake, while a file stops there. The comparison
    // makes the exit code: 0 stays 0, and 3 becomes 1.
    return driver.play(steps, std::cout,
                       isTyped ? stage::Driver::OnFailure::keepGoing : stage::Driver::OnFailure::stop) > 0;
}

}  // namespace

int main(int argc, char** argv) {
    try {
        auto options = read(argc, argv);
        // If a running game with the same storage takes the link, this program has nothing left to
        // do and ends before it opens a window. Otherwise the link stays in options for run().
        if (!options.link.empty() && stage::LinkInbox::handOver(inboxOf(options), options.link)) return 0;
        // Opening fails quietly for "" and "-", which is why the stream is tested only when a file
        // was named.
        std::ifstream file(options.steps);
        const bool isFromFile = !options.steps.empty() && options.steps != "-";
        if (isFromFile && !file) throw std::runtime_error("There is no file " + options.steps);
        // Opened once and outside run(), so the reading position survives a restart.
        std::istream& steps = isFromFile ? file : std::cin;

        const auto restart = std::make_shared<Restart>();
        int result = run(options, restart, steps);
        // The wish is cleared as it is read; left standing, it would restart the game without end.
        while (std::exchange(restart->isWanted, false)) {
            // The first run has had the link, and a restart must not follow it again.
            options.link.clear();
            result = run(options, restart, steps);
        }
        // After restarts the result of the last run counts.
        return result;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
