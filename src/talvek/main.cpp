// The client's program: finds its folders, opens the window and runs until it is closed.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "stage/driver.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/login/credential_store.h"
#include "talvek/talvek_shell.h"

namespace {

struct Options {
    std::filesystem::path game = "game", storage;
    std::string steps;  // a file, or "-" for standard input
    int width = 540, height = 960;
};

constexpr const char* usage =
    "talvek [--game FOLDER] [--storage FOLDER] [--size WIDTHxHEIGHT] [--steps FILE|-]\n"
    "  --steps plays without a display: it reads what to do from a file or from the keyboard.\n";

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

int run(const Options& options) {
    std::filesystem::create_directories(options.storage);
    stage::World world({options.game, options.storage});
    auto& stage = world.get<stage::Stage>();
    const bool seen = options.steps.empty();
    stage.open({"Talvek", options.width, options.height,
                seen ? stage::Stage::Window::Screen::real : stage::Stage::Window::Screen::none});

    world.put<talvek::CredentialStore>(std::make_shared<talvek::Keyring>());
    const talvek::TalvekShell shell;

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
        return run(read(argc, argv));
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
