#include "talvek/inpour/inpour_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

InpourModule& InpourModule::instance() {
    return stage::World::current().get<InpourModule>();
}

void InpourModule::showInpourPanel(const std::string&) {
    notBuilt("InpourModule.showInpourPanel");
}

}  // namespace talvek
