/*
 * Passes the packs, moved, and both terms on to the InpourList page, which builds the rows and
 * raises the events.
 */
#include "talvek/ui/inpour/panel_inpour.h"

#include "talvek/ui/inpour/inpour_list.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelInpour)

void PanelInpour::initData(std::vector<InpourUIData> packs, const InpourTermUIData& monthCard,
                           const InpourTermUIData& legendBox) {
    showPage<InpourList>().initData(std::move(packs), monthCard, legendBox);
}

}  // namespace talvek
