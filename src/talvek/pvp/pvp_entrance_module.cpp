#include "talvek/pvp/pvp_entrance_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(PVPEntranceModule)

void PVPEntranceModule::showPVPEntrancePanel() {
    notBuilt("PVPEntranceModule.showPVPEntrancePanel");
}

}  // namespace talvek
