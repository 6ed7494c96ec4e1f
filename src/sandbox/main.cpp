#include <algorithm>
#include <csignal>
#include <iostream>
#include <thread>

#include "sandbox/game_server.h"
#include "sandbox/resource_server.h"
#include "stage/event_loop.h"
#include "stage/world.h"

namespace {

volatile std::sig_atomic_t isOver = 0;

// What follows a name such as "--port", or the value given here.
std::string option(const std::vector<std::string>& arguments, std::string_view name, std::string otherwise) {
    const auto found = std::ranges::find(arguments, name);
    if (found == arguments.end() || found + 1 == arguments.end()) return otherwise;
    return found[1];
}

std::uint16_t port(const std::vector<std::string>& arguments, std::string_view name, const char* otherwise) {
    const int number = std::stoi(option(arguments, name, otherwise));
    if (number < 0 || number > 65535) throw std::out_of_range("a port");
    return static_cast<std::uint16_t>(number);
}

int run(const std::vector<std::string>& arguments) {
    const std::filesystem::path game = option(arguments, "--game", ".");
    stage::World world({game, game});
    sandbox::GameServer server(port(arguments, "--port", "7100"),
                               option(arguments, "--players", "players.json"));
    sandbox::ResourceServer resources(option(arguments, "--resources", game / "resources"),
                                      port(arguments, "--http-port", "7180"));
    std::cout << "The game server listens on port " << server.port() << ", the resource server on port "
              << resources.port() << "." << std::endl;
    auto& loop = world.get<stage::EventLoop>();
    while (!isOver) {
        if (!loop.poll()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    std::signal(SIGINT, [](int) { isOver = 1; });
    std::signal(SIGTERM, [](int) { isOver = 1; });
    try {
        return run({arguments + 1, arguments + count});
    } catch (const std::exception& error) {
        std::cerr
            << "The practice server can't run: " << error.what() << "\n"
            << "sandbox [--game FOLDER] [--port N] [--players FILE] [--resources FOLDER] [--http-port N]\n";
        return 1;
    }
}
