#pragma once

#include <vector>

#include "talvek/ui/share/paged_panel.h"
#include "talvek/ui/vip/vip_ui_data.h"

namespace talvek {

class ListPage;

// Two tabs: a page for each VIP level with its privileges and its gift, and the shop of the player's level.
class PanelVIP : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_VIP_BACK_CLICK = "event_panel_vip_back_click";
    static constexpr const char* EVENT_PANEL_VIP_VIEW_LEVEL_CLICK = "event_panel_vip_view_level_click";
    static constexpr const char* EVENT_PANEL_VIP_ITEM_CLICK = "event_panel_vip_item_click";
    static constexpr const char* EVENT_PANEL_VIP_SHOP_CLICK = "event_panel_vip_shop_click";

    PanelVIP() : PagedPanel("PanelVIP") {}

    // `inpour` is the gold that the player has bought in all.
    void showVIPLevelList(std::vector<VIPLevelUiData> levels, int inpour, int curLevel, int maxLevel);
    void showVIPShopList(std::vector<VIPShopUiData> gifts);
    bool showsShop() const { return !child("stars").visible(); }
    // The gift of that id, on whichever page it stands.
    void refreshVIPLevelItemData(const VIPShopUiData& gift);

  private:
    ListPage& listPage();
    void onShopGift(const std::shared_ptr<Record>& gift);
    void onBack();

    std::vector<std::shared_ptr<VIPLevelUiData>> levels_;
};

// The player has tapped a gift that isn't frozen.
struct VIPItemEvent : DisplayEvent {
    explicit VIPItemEvent(VIPShopUiData data)
        : DisplayEvent(PanelVIP::EVENT_PANEL_VIP_ITEM_CLICK),
          data(std::move(data)),
          isShop(this->data.lastBuyTimes >= 0) {}

    VIPShopUiData data;
    bool isShop;
};

}  // namespace talvek
