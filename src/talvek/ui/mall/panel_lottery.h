#pragma once

#include "talvek/ui/mall/mall_screen.h"

namespace talvek {

class LotteryItem;

struct LotteryEvent : DisplayEvent {
    explicit LotteryEvent(std::string name = {}, std::int32_t times = -1)
        : DisplayEvent(std::move(name)), times(times) {}

    std::int32_t times;  // 1 or 10 draws
};

// The three kinds of draw, one block each. On a long screen the blocks grow.
class PanelLottery : public MallScreen {
  public:
    static constexpr const char* EVENT_PANEL_LOTTERY_LOYALTY_CLICK = "event_panel_lottery_loyalty_click";
    static constexpr const char* EVENT_PANEL_LOTTERY_CASH_CLICK = "event_panel_lottery_cash_click";
    static constexpr const char* EVENT_PANEL_LOTTERY_CASH_SHU_CLICK = "event_panel_lottery_cash_shu_click";
    static constexpr const char* EVENT_PANEL_RETURN_MALL_ENTRANCE = "event_panel_lottery_return";

    // These are not the draw types of the design data.
    enum Kind { PANEL_LOTTERY_CASH = 1, PANEL_LOTTERY_LOYALTY = 2, PANEL_LOTTERY_CASH_SHU = 3 };

    PanelLottery();

    void setSize(double width, double height) override;
    LotteryItem& block(Kind kind) const;
};

// One kind of draw: buttons for one and for ten, with their prices and how often the player can pay them. No
// button is ever disabled: the module says what is lacking.
class LotteryItem : public DisplayBase {
  public:
    static constexpr double leastHeight = 178, mostHeight = 320;

    LotteryItem() : DisplayBase("LotteryItem") {}

    void setType(PanelLottery::Kind kind);  // once
    void setSize(double width, double height) override;
    void setHaveNum(int priceOfOne, int priceOfTen);
    void setAmount(int singleDraws, int tenDraws);  // 0 hides a badge
    void setPurpleCardPercent(int rate);            // the loyalty block shows none
};

}  // namespace talvek
