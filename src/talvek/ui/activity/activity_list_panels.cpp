/*
 * Fills list pages with four kinds of records, each kind through a panel of its own. A panel
 * gathers title, icon, records, row factory and row height in a ListPage::List, and showRows adds
 * what the lists have in common before it hands them to the page. The factory and the height are
 * passed separately, so both have to belong to the same row class.
 */
#include "talvek/ui/activity/activity_list_panels.h"

#include <algorithm>

#include "talvek/text/string_table.h"
#include "talvek/ui/activity/activity_rows.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelInpourBonus)
TALVEK_SYMBOL(PanelInpourActivity)
TALVEK_SYMBOL(PanelSpendActivity)
TALVEK_SYMBOL(PanelActivityInfo)

namespace {

std::string textOf(std::string_view key) {
    return StringTable::inst().getStr(key);
}

}  // namespace

// Sets the highlight and the back handler last, so a panel that fills in either of them is
// overruled. The handler is bound to this panel, which then raises the event name given to its
// constructor.
void ActivityListPanel::showRows(ListPage::List list) {
    list.highlight = ListPanel::Highlight::none;
    list.onBack = {this, &ActivityListPanel::onBack};
    showPage<ListPage>().showList(std::move(list));
}

void PanelInpourBonus::showInpourBonusList(std::vector<InpourBonusUiData> tiers, std::int32_t inpourCashSum) {
    const auto receiveAll =
        page<ListPage>().titleButton("BtnReceiveAllBonus", EVENT_PANEL_INPOUR_BONUS_RECEIVE_ALL_CLICK);
    // Has to be worked out before `tiers` is moved into the list below. Without tiers the answer
    // is false, and the button ends up disabled.
    const bool isAnyReached = std::ranges::any_of(tiers, &InpourBonusUiData::isReached);
    showRows({.title = textOf(StringTable::UI_INPOUR_GOALS_TITLE_TXT),
              .info = StringTable::inst().getStr(StringTable::UI_INPOUR_GOALS_INFO_TXT,
                                                 {{"$cash", inpourCashSum}}),
              .icon = "inpour_title_icon",
              .records = std::move(tiers),
              .rows = &rowsOf<InpourBonusItem>,
              .rowHeight = InpourBonusItem::HEIGHT,
              .rowsPerPage = 10,
              .emptyKey = StringTable::UI_BONUS_ALL_CLAIMED_TXT,
              .buttons = {receiveAll}});
    receiveAll->setEnabled(isAnyReached);
}

void PanelInpourActivity::showInpourActivityRewardList(std::vector<ActivityRewardUiData> tiers,
                                                       const std::string& period) {
    // The period is passed on as it comes, so the caller has to supply text that is ready to read.
    showRows({.title = textOf(StringTable::UI_INPOUR_GIFTS_TITLE_TXT),
              .info = period,
              .icon = "inpour_title_icon",
              .records = std::move(tiers),
              .rows = &rowsOf<InpourActivityRewardItem>,
              .rowHeight = ActivityRewardItem::HEIGHT});
}

void PanelSpendActivity::showSpendActivityRewardList(std::vector<ActivityRewardUiData> tiers,
                                                     const std::string& period) {
    showRows({.title = textOf(StringTable::UI_SPEND_GIFTS_TITLE_TXT),
              .info = period,
              .icon = "store_title_icon",
              .records = std::move(tiers),
              .rows = &rowsOf<SpendActivityRewardItem>,
              .rowHeight = ActivityRewardItem::HEIGHT});
}

void PanelActivityInfo::showActivityInfoList(std::vector<ActivityInfoUiData> events) {
    // Leaves `info` at its default, unlike the three lists above.
    showRows({.title = textOf(StringTable::UI_EVENT_LIST_TITLE_TXT),
              .icon = "bonus_title_icon",
              .records = std::move(events),
              .rows = &rowsOf<ActivityInfoItem>,
              .rowHeight = ActivityInfoItem::HEIGHT});
}

}  // namespace talvek
