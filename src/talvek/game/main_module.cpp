#include "talvek/game/main_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

MainModule& MainModule::instance() {
    return stage::World::current().get<MainModule>();
}

void MainModule::setBtnSelected(const std::string&) {
    notBuilt("MainModule.setBtnSelected");
}

}  // namespace talvek
