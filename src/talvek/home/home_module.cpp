#include "talvek/home/home_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

HomeModule& HomeModule::instance() {
    return stage::World::current().get<HomeModule>();
}

void HomeModule::initPanelHome(Screen, Guide, News) {
    notBuilt("HomeModule.initPanelHome");
}

}  // namespace talvek
