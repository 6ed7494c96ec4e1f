#include "talvek/pvp/arena/arena_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(ArenaModule)

void ArenaModule::showPanel() {
    notBuilt("ArenaModule.showPanel");
}

std::int32_t ArenaModule::attackTimesLeft() const {
    return notBuilt("ArenaModule.attackTimesLeft");
}

void ArenaModule::setAttackTimesLeft(std::int32_t) {
    notBuilt("ArenaModule.setAttackTimesLeft");
}

void ArenaModule::refreshAfterReconnect() {
    notBuilt("ArenaModule.refreshAfterReconnect");
}

}  // namespace talvek
