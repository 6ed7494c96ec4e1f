/*
 * Switches the temple's screen to TempleIndex and hands that page to the caller.
 */
#include "talvek/ui/pvp/temple/panel_temple.h"

#include "talvek/ui/pvp/temple/temple_index.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelTemple)

TempleIndex& PanelTemple::showTempleIndex() {
    return showPage<TempleIndex>();
}

}  // namespace talvek
