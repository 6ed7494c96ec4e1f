#pragma once

#include "talvek/ui/share/list_row.h"
#include "talvek/ui/vip/vip_ui_data.h"

namespace talvek {

// A gift with its price. It is frozen once it can't be bought any more.
class VIPShopItem : public ListRowOf<VIPShopUiData> {
  public:
    VIPShopItem() : ListItemOf("VIPShopItem") {}

    void initData(VIPShopUiData& gift) override;
};

// The page of one level: its name, its privileges, its gift, and buttons to the levels beside it.
class VIPLevelItem : public ListItemOf<VIPLevelUiData> {
  public:
    VIPLevelItem();

    void setSize(double width, double height) override;
    void initData(VIPLevelUiData& level) override;

  private:
    VIPShopItem& gift() const { return child<VIPShopItem>("item"); }
    void onGiftPressed();
    void onGiftReleased();
    void onGiftTapped();
    void onPrevious(stage::Event& event);
    void onNext(stage::Event& event);
};

// A star for each level, lit up to the player's. The row is centred on its place.
class VIPOpenStar : public stage::Node {
  public:
    void setVipLevel(int cur, int max);
};

}  // namespace talvek
