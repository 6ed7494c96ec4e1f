/*
 * Builds the description of a claim list without showing it, so that the caller can still add to
 * it. The handler keeps a reference to the page and the bare pointer `claimEvent`: both must live
 * as long as the list can be tapped.
 */
#include "talvek/ui/pvp/claim_list.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"

namespace talvek {

ListPage::List claimListOf(ListPage& page, std::vector<BonusUiData> rewards, const char* claimEvent,
                           const char* claimAllEvent) {
    const auto claim = [&page, claimEvent](const std::shared_ptr<Record>& row) {
        // A cast to a reference throws std::bad_cast if the row is no BonusUiData.
        page.invokeCallback(BonusEvent(claimEvent, dynamic_cast<const BonusUiData&>(*row)));
    };
    return {
        .title = StringTable::inst().getStr(StringTable::UI_BONUS_LIST_TITLE_TXT),
        .icon = "lastB_bonus_title_icon",
        .records = std::move(rewards),
        .rows = &rowsOf<BonusItem>,
        .emptyKey = StringTable::UI_BONUS_ALL_CLAIMED_TXT,
        .buttons = {page.titleButton("BtnReceiveAllBonus", claimAllEvent)},
        .onChoose = {&page, "claim", claim},
    };
}

}  // namespace talvek
