/*
 * Gives the paged panel its symbol name; the header does the rest.
 */
#include "talvek/ui/officialrank/panel_official_rank.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelOfficialRank)

PanelOfficialRank::PanelOfficialRank() : PagedPanel("PanelOfficialRank") {}

}  // namespace talvek
