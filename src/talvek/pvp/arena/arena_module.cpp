#include "talvek/pvp/arena/arena_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

ArenaModule& ArenaModule::instance() {
    return stage::World::current().get<ArenaModule>();
}

void ArenaModule::refreshAfterReconnect() {
    notBuilt("ArenaModule.refreshAfterReconnect");
}

}  // namespace talvek
