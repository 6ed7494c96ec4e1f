#pragma once

#include <vector>

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/mall/mall_screen.h"
#include "talvek/ui/mall/store_ui_data.h"

namespace talvek {

// Energy, and room for more heroes, equipment and books. No row is ever disabled: the module says why
// something can't be bought.
class PanelStore : public MallScreen {
  public:
    static constexpr const char* STORE_UI_ITEM_CLICKED = "store_ui_item_clicked";
    static constexpr const char* STORE_RETURN_MALL_ENTRANCE = "store_return_mall_entrance";

    PanelStore();

    void init(const std::vector<StoreUIData>& goods);  // in the order of the layout's rows
};

struct StoreUIEvent : DisplayEvent {
    explicit StoreUIEvent(std::string itemId)
        : DisplayEvent(PanelStore::STORE_UI_ITEM_CLICKED), itemId(std::move(itemId)) {}

    std::string itemId;
};

// The price of one of the goods, and how often it can still be bought. The screen's layout lays the goods'
// picture and name over it.
class StoreUIItem : public ListItem {
  public:
    StoreUIItem();

    void init(const StoreUIData& goods);

  private:
    void onTap(stage::Event& tap);

    std::string id_;
};

}  // namespace talvek
