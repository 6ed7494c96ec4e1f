#pragma once

#include "sandbox/game_server.h"
#include "sandbox/resource_server.h"
#include "stage/detours.h"
#include "stage/world.h"

namespace sandbox {

// Both practice servers inside the client's own world, on ports that are free. The client reaches them at the
// addresses that its installation names, so any number of such worlds can run on one machine.
struct LocalServers {
    static constexpr std::uint16_t usualGamePort = 7100, usualHttpPort = 7180;

    explicit LocalServers(const std::filesystem::path& playersFile = {})
        : game(0, playersFile), resources(stage::World::current().settings.installation / "resources") {
        stage::World::current().get<stage::Detours>().ports = {{usualGamePort, game.port()},
                                                               {usualHttpPort, resources.port()}};
    }

    GameServer game;
    ResourceServer resources;
};

}  // namespace sandbox
