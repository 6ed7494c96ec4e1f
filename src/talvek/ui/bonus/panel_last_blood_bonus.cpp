/*
 * Shows a list of rewards to claim and can later refresh it or take single rows out. Only
 * showBonusList brings up the page; the other two work on a page already made and do nothing
 * before that.
 */
#include "talvek/ui/bonus/panel_last_blood_bonus.h"

#include "talvek/ui/pvp/claim_list.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelLastBloodBonus)

void PanelLastBloodBonus::showBonusList(std::vector<BonusUiData> bonuslist) {
    auto& listPage = showPage<ListPage>();
    auto list = claimListOf(listPage, std::move(bonuslist), EVENT_PANEL_LAST_BLOOD_BONUS_CLICK,
                            EVENT_PANEL_LAST_BLOOD_BONUS_RECEIVE_ALL);
    // Added here because claimListOf is given only the two claim events.
    list.onBack = {this, "back",
                   [this] { invokeCallback(DisplayEvent(EVENT_PANEL_LAST_BLOOD_BONUS_BACK_HOME)); }};
    listPage.showList(std::move(list));
}

void PanelLastBloodBonus::refreshBonusList(std::vector<BonusUiData> bonuslist) {
    if (const auto listPage = madePage<ListPage>()) listPage->refreshList(std::move(bonuslist));
}

void PanelLastBloodBonus::removeListItem(std::string_view id) {
    if (const auto listPage = madePage<ListPage>()) listPage->removeRow<BonusUiData>(id);
}

}  // namespace talvek
