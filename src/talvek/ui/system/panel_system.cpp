/*
 * Registers PanelSystem for the symbol of the same name.
 */
#include "talvek/ui/system/panel_system.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelSystem)

}  // namespace talvek
