/*
 * Fills a card bag row through its PropsSummary, and reports a tap on the small card separately
 * from the choice of the row.
 */
#include "talvek/ui/item/item_card_item.h"

#include "talvek/ui/card/card_events.h"
#include "talvek/ui/item/props_summary.h"

namespace talvek {

ItemCardItem::ItemCardItem() : ListItemOf("ItemCardItem") {
    onOwnTap("small_card_mouse", {this, &ItemCardItem::onSmallCard});
}

void ItemCardItem::initData(ShareCardData& item) {
    child<PropsSummary>("summary").initData(item);
}

void ItemCardItem::onSmallCard() {
    CardSmallClickEvent event(EVENT_PANEL_CARDS_BAG_ITEM_SMALL_CARD_CLICK);
    // The event refers to this row itself, not to a copy.
    event.item = this;
    invokeCallback(event);
}

}  // namespace talvek
