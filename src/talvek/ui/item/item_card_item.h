#pragma once

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// A usable item in the card bag. Choosing the row uses one; a tap on its card only asks to see it.
class ItemCardItem : public ListRowOf<ShareCardData> {
  public:
    static constexpr const char* EVENT_PANEL_CARDS_BAG_ITEM_SMALL_CARD_CLICK =
        "event_panel_cards_bag_item_small_card_click";

    ItemCardItem();
    void initData(ShareCardData& item) override;

  private:
    void onSmallCard();
};

}  // namespace talvek
