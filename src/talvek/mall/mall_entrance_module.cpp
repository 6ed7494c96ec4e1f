#include "talvek/mall/mall_entrance_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(MallEntranceModule)

void MallEntranceModule::showMallEntrance() {
    notBuilt("MallEntranceModule.showMallEntrance");
}

}  // namespace talvek
