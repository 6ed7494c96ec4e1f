#pragma once

#include <vector>

#include "talvek/ui/inpour/inpour_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// What real money buys: the legend box, the month card, and below them the gold packs.
class PanelInpour : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_INPOUR_RETURN_MALL_ENTRANCE =
        "event_panel_inpour_return_mall_entrance";
    static constexpr const char* EVENT_PANEL_INPOUR_LEGEND_BOX_CLICK = "event_panel_inpour_legend_box_click";
    static constexpr const char* EVENT_PANEL_INPOUR_MONTH_CARD_CLICK = "event_panel_inpour_month_card_click";
    static constexpr const char* EVENT_PANEL_INPOUR_UI_ITEM_CLICK = "event_panel_inpour_ui_item_click";

    PanelInpour() : PagedPanel("PanelInpour") {}

    // What isn't for sale has no row.
    void initData(std::vector<InpourUIData> packs, const InpourTermUIData& monthCard,
                  const InpourTermUIData& legendBox);
};

// The player has tapped a gold pack.
struct InpourUIEvent : DisplayEvent {
    explicit InpourUIEvent(std::string itemID)
        : DisplayEvent(PanelInpour::EVENT_PANEL_INPOUR_UI_ITEM_CLICK), itemID(std::move(itemID)) {}

    std::string itemID;
};

}  // namespace talvek
