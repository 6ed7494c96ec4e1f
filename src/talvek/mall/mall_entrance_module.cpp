#include "talvek/mall/mall_entrance_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

MallEntranceModule& MallEntranceModule::instance() {
    return stage::World::current().get<MallEntranceModule>();
}

void MallEntranceModule::showMallEntrance() {
    notBuilt("MallEntranceModule.showMallEntrance");
}

}  // namespace talvek
