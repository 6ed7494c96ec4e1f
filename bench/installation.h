#pragma once

#include <array>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <functional>
#include <thread>

#include <sys/prctl.h>
#include <unistd.h>

#include "sandbox/calendar.h"
#include "sandbox/game_server.h"
#include "sandbox/resource_server.h"
#include "stage/event_loop.h"
#include "stage/files.h"
#include "stage/world.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/server/server_data.h"

// For the benchmarks that play the whole client.
namespace bench {

namespace fs = std::filesystem;
using Prepare = std::function<void(sandbox::GameServer&)>;

// A process of their own, as in a player's life. It ends with this program.
inline std::array<std::uint16_t, 2> startServers(const fs::path& folder, const Prepare& prepare) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("There is no pipe.");
    std::array<std::uint16_t, 2> ports{};
    if (fork() != 0) {
        if (read(ends[0], ports.data(), sizeof ports) != sizeof ports) {
            throw std::runtime_error("The practice servers can't start.");
        }
        return ports;
    }
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    stage::World world({folder / "game", folder / "game"});
    sandbox::GameServer server(0, folder / "players");
    stage::Files game(folder / "game", folder / "game");
    sandbox::moveInstalledCalendar(server.clock, game);
    if (prepare) prepare(server);
    const sandbox::ResourceServer resources(folder / "game/resources");
    ports = {server.port(), resources.port()};
    if (write(ends[1], ports.data(), sizeof ports) != sizeof ports) _exit(1);
    while (true) {
        if (!world.get<stage::EventLoop>().poll())
            std::this_thread::sleep_for(std::chrono::microseconds(500));
    }
}

// The built game, with a list of servers that names these.
inline void nameServers(const fs::path& game, std::array<std::uint16_t, 2> ports) {
    using namespace talvek;
    const stage::World world({game, game});
    const auto path = "data_bin/ServerManager";
    const auto list = AMFSerializer::deserialize(*stage::Files().read(path)).record<ServerManager>();
    for (const auto& [id, server] : list->mapDesignData) server->port = ports[0];
    list->cdn->cdn = "http://127.0.0.1:" + std::to_string(ports[1]) + "/";
    const auto bytes = AMFSerializer::serialize(*list);
    fs::remove(game / path);  // it is shared with the built game
    std::ofstream(game / path, std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
}

// A new folder with "game" and "storage", whose game finds practice servers that are running. The caller
// removes it.
inline fs::path installWithServers(const std::string& name, const Prepare& prepare = {}) {
    const auto folder =
        fs::absolute(fs::path(TALVEK_GAME).parent_path() / (name + "-" + std::to_string(getpid())));
    fs::create_directories(folder / "storage");
    fs::copy(TALVEK_GAME, folder / "game", fs::copy_options::recursive | fs::copy_options::create_hard_links);
    fs::remove(folder / "game/swfs/announcement.clip");  // the news would come before the home screen
    nameServers(folder / "game", startServers(folder, prepare));
    return folder;
}

}  // namespace bench
