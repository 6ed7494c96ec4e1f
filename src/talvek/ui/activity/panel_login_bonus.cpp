/*
 * Switches between the list of claimable rewards and the preview of days, and hands each its
 * records.
 */
#include "talvek/ui/activity/panel_login_bonus.h"

#include "talvek/ui/activity/login_bonus_list_panel.h"
#include "talvek/ui/activity/login_bonus_view.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelLoginBonus)

void PanelLoginBonus::showLoginBonusList(std::vector<LoginBonusUiData> rows,
                                         const std::optional<LoginBonusTip>& tip) {
    showPage<LoginBonusListPanel>().showLoginBonusList(std::move(rows), tip);
}

void PanelLoginBonus::refreshLoginBonusList(std::vector<LoginBonusUiData> rows,
                                            const std::optional<LoginBonusTip>& tip) {
    // Takes the page without showing it, so that a refresh doesn't bring the list forward.
    auto& list = page<LoginBonusListPanel>();
    // The lambda moves `rows` away, so it is good for a single call.
    redrawInPlace(list, [&] { list.showLoginBonusList(std::move(rows), tip); });
}

void PanelLoginBonus::showLoginBonusListPanel() {
    // Passes no records, so the page keeps those it was last given.
    showPage<LoginBonusListPanel>();
}

void PanelLoginBonus::showLoginBonusView(std::vector<LoginBonusUiData> days) {
    showPage<LoginBonusView>().setGuideBonusAry(std::move(days));
}

}  // namespace talvek
