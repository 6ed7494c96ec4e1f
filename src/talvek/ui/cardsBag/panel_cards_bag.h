#pragma once

#include <string>
#include <vector>

#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/paged_panel.h"
#include "talvek/ui/share/picker_page.h"

namespace talvek {

struct HeroUiData;
struct ShareCardData;

// The heroes that the player has ticked for sale, in the order of ticking.
struct HeroSellEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::vector<std::string> heroIdList;
};

// The card bag: four tabs, or in their place the list on which heroes are ticked for sale. It shows what
// CardsBagModule hands it.
class PanelCardsBag : public PagedPanel {
  public:
    enum Tab {
        PANEL_CARDS_HERO_BAG = 1,
        PANEL_CARDS_MATERIAL_BAG,
        PANEL_CARDS_EQUIP_SCROLL_BAG,
        PANEL_CARDS_ITEM_BAG,
    };
    static constexpr const char* EVENT_PANEL_CARDS_BAG_RETURN_HOME = "event_panel_cards_bag_return_home";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_BTN_HERO_CLICKED =
        "event_panel_cards_bag_hero_btn_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_BTN_MATERIAL_CLICKED =
        "event_panel_cards_bag_material_btn_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_BTN_EQUIPSCROLL_CLICKED =
        "event_panel_cards_bag_equipscroll_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_BTN_ITEM_CLICKED =
        "event_panel_cards_bag_item_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_SMALL_CARD_CLICK =
        "event_panel_cards_bag_small_card_click";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_CONFIRM_ITEM_CLICKED =
        "event_panel_cards_bag_confirm_item_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_MATERIAL_SMALL_CARD_CLICK =
        "event_panel_cards_bag_material_small_card_click";
    static constexpr const char* EVENT_PANEL_CARDS_EQUIP_SCROLL_CARD_CLICK =
        "event_panel_cards_equip_scroll_card_click";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_SELL_HERO_CLICKED =
        "event_panel_cards_bag_sell_hero_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_CONFIRM_SELL_HERO_CLICKED =
        "event_panel_cards_bag_confirm_sell_hero_clicked";
    static constexpr const char* EVENT_PANEL_CARDS_BAG_SELL_HERO_BACK =
        "event_panel_cards_bag_sell_hero_back";

    PanelCardsBag() : PagedPanel("PanelCardsBag") {}

    void showCardList(ListRecords data, Tab type);
    Tab tab() const { return panelType_; }
    void showSellCardList(std::vector<HeroUiData> data);
    bool isSelling() const { return shownPage<PickerPage>() != nullptr; }  // in place of the tabs
    // The row of an item shows its new amount, or goes when none is left.
    void refreshItem(const std::shared_ptr<ShareCardData>& data);
    void setAmount(Tab type, const std::string& text);  // the tab's badge

  private:
    ListPage& tabs();
    void onBack();
    void onRow(const std::shared_ptr<Record>& data);
    void onSellBack();
    void onSellConfirm(const Picked<HeroUiData>& heroes);

    Tab panelType_ = PANEL_CARDS_HERO_BAG;
};

}  // namespace talvek
