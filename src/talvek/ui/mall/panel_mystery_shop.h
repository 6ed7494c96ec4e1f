#pragma once

#include <optional>
#include <vector>

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/mall/mall_screen.h"

namespace talvek {

struct MysteryShopItemData {
    std::string libraryId;
    ShareCardData cardData;  // its id is that of the goods
    std::int32_t shopItemPrice = 0;
    std::int32_t shopItemPriceType = 0;  // one of PanelMysteryShop's
};

// The three goods of the mystery shop, above the buttons that bring new ones.
class PanelMysteryShop : public MallScreen {
  public:
    static constexpr const char* EVENT_PANEL_MYSTERY_SHOP_BACK_CLICK = "event_panel_mystery_shop_back_click";
    static constexpr const char* EVENT_PANEL_MYSTERY_SHOP_FREE_REFRESH_CLICK =
        "event_panel_mystery_shop_free_refresh_click";
    static constexpr const char* EVENT_PANEL_MYSTERY_SHOP_NOW_REFRESH_CLICK =
        "event_panel_mystery_shop_now_refresh_click";
    static constexpr const char* EVENT_PANEL_MYSTERY_SHOP_BUY_CLICK = "event_panel_mystery_shop_buy_click";
    static constexpr const char* EVENT_PANEL_MYSTERY_SHOP_CARD_INFO_CLICK =
        "event_panel_mystery_shop_card_info_click";
    enum PriceType { PANEL_MYSTERY_SHOP_CASH = 1, PANEL_MYSTERY_SHOP_MONEY, PANEL_MYSTERY_SHOP_LOYALTY };
    static constexpr std::size_t PANEL_MYSTERY_SHOP_ITEM_AMOUNT = 3;

    PanelMysteryShop();

    void initData(const std::vector<std::optional<MysteryShopItemData>>& goods);  // by place
    void setRefreshTimeText(const std::string& text);                             // empty hides the countdown
    // With none left, the button is disabled.
    void setFreeRefreshTimes(int times) { setTimes("mc.altar.free_btn", "free_refresh_btn", times); }
    void setNowRefreshTimes(int times) { setTimes("mc.altar.now_btn", "now_refresh_btn", times); }
    void setNowRefreshCash(int cash);

  private:
    void setTimes(std::string_view group, std::string_view button, int times);
};

struct MysteryShopItemEvent : DisplayEvent {
    MysteryShopItemEvent(std::string libraryID, std::string cardID)
        : DisplayEvent(PanelMysteryShop::EVENT_PANEL_MYSTERY_SHOP_BUY_CLICK),
          libraryID(std::move(libraryID)),
          cardID(std::move(cardID)) {}

    std::string libraryID, cardID;
};

// One place of the shop: a card with its price, or nothing.
class MysteryShopItem : public DisplayBase {
  public:
    MysteryShopItem();

    void initData(const std::optional<MysteryShopItemData>& goods);

  private:
    void onBuy();
    void onCard();

    std::optional<MysteryShopItemData> goods_;
};

}  // namespace talvek
