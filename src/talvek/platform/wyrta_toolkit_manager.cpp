#include "talvek/platform/wyrta_toolkit_manager.h"

#include "stage/extension.h"
#include "stage/stage.h"
#include "stage/world.h"

namespace talvek {

void WyrtaToolkitManager::gameReboot() {
    constexpr int delay = 1000;  // milliseconds, in which the program must have ended
    auto& world = stage::World::current();
    world.get<stage::Stage>().close();
    if (const auto toolkit = world.get<stage::Extensions>().find(EXTENSION_ID)) {
        toolkit->call("gameReboot", {delay});
    }
}

}  // namespace talvek
