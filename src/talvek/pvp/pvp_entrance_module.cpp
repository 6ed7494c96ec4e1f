#include "talvek/pvp/pvp_entrance_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

PVPEntranceModule& PVPEntranceModule::instance() {
    return stage::World::current().get<PVPEntranceModule>();
}

void PVPEntranceModule::showPVPEntrancePanel() {
    notBuilt("PVPEntranceModule.showPVPEntrancePanel");
}

}  // namespace talvek
