#include "talvek/tactical/tactical_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(TacticalModule)

void TacticalModule::resetAfterConnection() {
    notBuilt("TacticalModule.resetAfterConnection");
}

}  // namespace talvek
