#include "talvek/pvp/boss/boss_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(BossModule)

void BossModule::showPanel() {
    notBuilt("BossModule.showPanel");
}

}  // namespace talvek
