#pragma once

#include "talvek/ui/mall/mall_screen.h"

namespace talvek {

// The month card or the legend box: a page that tells what it gives, and below it either the price with the
// buy button, or the days that are left.
class PanelMonthCard : public MallScreen {
  public:
    static constexpr const char* EVENT_PANEL_MONTH_CARD_CLICK_BACK = "event_panel_month_card_click_back";
    static constexpr const char* EVENT_PANEL_MONTH_CARD_CLICK_BUY = "event_panel_month_card_click_buy";
    static constexpr const char* EVENT_PANEL_LEGEND_BOX_CLICK_BUY = "event_panel_legend_box_click_buy";
    enum Type { TYPE_MONTH_CARD = 1, TYPE_LEGEND_BOX = 2 };

    PanelMonthCard();

    Type monthCardType() const { return type_; }
    void setMonthCardType(Type type);  // takes the page of the other type away
    void setIsBuy(bool active, int days);
    void setMonthCardPrice(double price);
    void setMonthCardClip(const std::string& file);

  private:
    void onBuy();

    Type type_ = TYPE_MONTH_CARD;
};

}  // namespace talvek
