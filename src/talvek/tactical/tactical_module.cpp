#include "talvek/tactical/tactical_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

TacticalModule& TacticalModule::instance() {
    return stage::World::current().get<TacticalModule>();
}

void TacticalModule::resetAfterConnection() {
    notBuilt("TacticalModule.resetAfterConnection");
}

}  // namespace talvek
