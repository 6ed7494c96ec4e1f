// The client's program: finds its folders, opens the window and runs until it is closed.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "sandbox/device.h"
#include "stage/driver.h"
#include "stage/extension.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/login/credential_store.h"
#include "talvek/platform/wyrta_toolkit_manager.h"
#include "talvek/talvek_shell.h"

namespace {

struct Options {
    std::filesystem::path game = "game", storage;
    std::string steps;     // a file, or "-" for standard input
    std::string practice;  // where the practice device keeps its purchases
    std::string link;      // that has started the game
    int width = 540, height = 960;
};

constexpr const char* usage =
    "talvek [--game FOLDER] [--storage FOLDER] [--size WIDTHxHEIGHT] [--steps FILE|-]\n"
    "       [--practice FILE] [--link ADDRESS]\n"
    "  --steps plays without a display: it reads what to do from a file or from the keyboard.\n"
    "  --practice gives the device a shop that takes no money; it keeps open purchases in the file.\n";

std::filesystem::path defaultStorage() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::filesystem::path base = data && *data ? std::filesystem::path(data)
                                       : home        ? std::filesystem::path(home) / ".local/share"
                                                     : std::filesystem::temp_directory_path();
    return base / "talvek" / "storage";
}

Options read(int argc, char** argv) {
    Options options;
    options.storage = defaultStorage();
    for (int i = 1; i < argc; ++i) {
        const std::string_view name = argv[i];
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
        } else if (name == "--link") {
            options.link = value;
        } else if (name == "--size") {
            if (std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) != 2 ||
                options.width < 1 || options.height < 1) {
                throw std::invalid_argument(usage);
            }
        } else {
            throw std::invalid_argument(usage);
        }
    }
    return options;
}

// Lets the game start itself anew: the program goes on with another world.
struct Restart : stage::Extension {
    std::string call(std::string_view, const std::vector<Argument>&) override {
        isWanted = true;
        return {};
    }
    bool isWanted = false;
};

int run(const Options& options, const std::shared_ptr<Restart>& restart) {
    std::filesystem::create_directories(options.storage);
    stage::World world({options.game, options.storage});
    auto& stage = world.get<stage::Stage>();
    const bool seen = options.steps.empty();
    stage.open({"Talvek", options.width, options.height,
                seen ? stage::Stage::Window::Screen::real : stage::Stage::Window::Screen::none});

    world.put<talvek::CredentialStore>(std::make_shared<talvek::Keyring>());
    world.get<stage::Extensions>().add(talvek::WyrtaToolkitManager::EXTENSION_ID, restart);
    if (!options.practice.empty()) sandbox::addPracticeDevice(options.practice);
    const talvek::TalvekShell shell(options.link);

    if (seen) {
        stage.run();
        return 0;
    }
    stage::Driver driver(stage);
    if (options.steps == "-") {
        return driver.play(std::cin, std::cout, stage::Driver::OnFailure::keepGoing) > 0;
    }
    std::ifstream steps(options.steps);
    if (!steps) throw std::runtime_error("There is no file " + options.steps);
    return driver.play(steps, std::cout, stage::Driver::OnFailure::stop) > 0;
}

}  // namespace

int main(int argc, char** argv) {
    stage::prepareMemory();
    try {
        const auto options = read(argc, argv);
        const auto restart = std::make_shared<Restart>();
        int result = run(options, restart);
        while (std::exchange(restart->isWanted, false)) result = run(options, restart);
        return result;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
