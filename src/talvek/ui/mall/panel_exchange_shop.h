#pragma once

#include "talvek/ui/mall/exchange_shop_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// The exchange shop: the offers of one tab below the top bar, or one offer on the whole screen.
class PanelExchangeShop : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_BACK = "event_panel_exchange_shop_back";
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_BOTTOM_CHANGE_CLICK =
        "event_panel_exchange_shop_bottom_change_click";
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_SELECT_CLICK =
        "event_panel_exchange_shop_confirm_select_click";
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_DETAIL_BACK_CLICK =
        "event_panel_exchange_shop_detail_back_click";
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_EXCHANGE =
        "event_panel_exchange_shop_confirm_exchange";
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_EXCHANGE_ALL =
        "event_panel_exchange_shop_confirm_exchange_all";
    static constexpr const char* EVENT_PANEL_EXCHANGE_SHOP_MATERIAL_SMALL_CARD_CLICK =
        "event_panel_exchange_shop_material_small_card_click";

    PanelExchangeShop() : PagedPanel("PanelExchangeShop") {}

    void showExchangeShop(const std::vector<ExchangeShopData>& offers, int tab);
    int tab() const;
    void refreshExchangeShop(const std::vector<ExchangeShopData>& offers);  // if that tab's list is shown
    void showExchangeDetail(const ExchangeShopData& offer);
    std::string shownExchange() const;                  // empty while a list is shown
    void refreshDetail(const ExchangeShopData& offer);  // if that one is shown
};

struct ExchangeShopEvent : DisplayEvent {
    ExchangeShopEvent(std::string name, std::string exchangeId)
        : DisplayEvent(std::move(name)), exchangeId(std::move(exchangeId)) {}

    std::string exchangeId;
};

struct ExchangeShopBottomEvent : DisplayEvent {
    explicit ExchangeShopBottomEvent(int type)
        : DisplayEvent(PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_BOTTOM_CHANGE_CLICK), type(type) {}

    int type;  // the tab
};

}  // namespace talvek
