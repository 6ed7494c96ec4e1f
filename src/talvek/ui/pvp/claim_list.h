#pragma once

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/share/list_page.h"

namespace talvek {

// The list on which rewards by threshold are claimed, for a page's `showList`; its caller adds `onBack`. A
// reached row raises a BonusEvent of the first name from that page, and the button "BtnReceiveAllBonus" a
// plain event of the second.
ListPage::List claimListOf(ListPage& page, std::vector<BonusUiData> rewards, const char* claimEvent,
                           const char* claimAllEvent);

}  // namespace talvek
