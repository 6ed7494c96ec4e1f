#include "talvek/ui/system/panel_system.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

void PanelSystem::showSystemExchangeCode() {
    notBuilt("PanelSystem.showSystemExchangeCode");
}

}  // namespace talvek
