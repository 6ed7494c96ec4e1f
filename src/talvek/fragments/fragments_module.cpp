#include "talvek/fragments/fragments_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

FragmentsModule& FragmentsModule::instance() {
    return stage::World::current().get<FragmentsModule>();
}

void FragmentsModule::refreshByReconnect() {
    notBuilt("FragmentsModule.refreshByReconnect");
}

}  // namespace talvek
