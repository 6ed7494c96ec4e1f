#pragma once

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// The page of the item screen: name, amount, large card and description, and a button where it can be used.
class ItemUse : public DisplayBase {
  public:
    enum class UseButton : bool { hidden, shown };

    ItemUse();
    void initData(const ShareCardData& card, UseButton useButton);
    const ShareCardData& card() const { return card_; }
    UseButton useButton() const;

  private:
    void onUse();

    ShareCardData card_;
};

// The screen on which bags, shops and rewards show one of their cards in full. ItemModule knows the way back.
class PanelItem : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_ITEM_USE_BACK_CLICK = "event_panel_item_use_back_click";
    static constexpr const char* EVENT_PANEL_ITEM_CONFIRM_USE_CLICK = "event_panel_item_confirm_use_click";

    PanelItem() : PagedPanel("PanelItem") {}

    ItemUse& showItemUsePanel() { return showPage<ItemUse>(); }
};

}  // namespace talvek
