#include "talvek/pvp/arena/arena_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(ArenaModule)

void ArenaModule::refreshAfterReconnect() {
    notBuilt("ArenaModule.refreshAfterReconnect");
}

}  // namespace talvek
