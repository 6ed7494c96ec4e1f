#pragma once

#include "talvek/ui/home/level_lock.h"
#include "talvek/ui/mall/mall_screen.h"

namespace talvek {

// The doors of all shops below an advertisement, with badges for what can be done behind them now.
class PanelMallEntrance : public MallScreen {
  public:
    static constexpr const char* EVENT_MALL_ENTRANCE_RANDOMSHOP_BTN_CLICKED =
        "event_mall_entrance_randomshop_btn_clicked";
    static constexpr const char* EVENT_MALL_ENTRANCE_LOTTERY_BTN_CLICKED =
        "event_mall_entrance_lottery_btn_clicked";
    static constexpr const char* EVENT_MALL_ENTRANCE_INPOUR_BTN_CLICKED =
        "event_mall_entrance_inpour_btn_clicked";
    static constexpr const char* EVENT_MALL_ENTRANCE_STORE_BTN_CLICKED =
        "event_mall_entrance_store_btn_clicked";
    static constexpr const char* EVENT_MALL_ENTRANCE_EXCHANGE_BTN_CLICKED =
        "event_mall_entrance_exchange_btn_clicked";
    static constexpr const char* EVENT_MALL_ENTRANCE_VIP_BTN_CLICKED = "event_mall_entrance_vip_btn_clicked";

    static constexpr int defaultOpenLevel = 15;  // of the mystery shop

    PanelMallEntrance();

    void setRandomShopIsEnabled(bool enabled, int openLevel) {
        randomShopLock_.setEnabled(enabled, openLevel);
    }
    void setAdvertise(const std::string& file);  // a file that can't be used leaves the last one
    void setVipTxt(const std::string& name);

    // 0 hides a badge.
    void setRandomShopBtnNum(int count) { setBadge("mc.randomShopBtnNum", count); }
    void setLotteryBtnNum(int count) { setBadge("mc.lotteryBtnNum", count); }
    void setExchangeBtnNum(int count) { setBadge("mc.exchangeBtnNum", count); }

  private:
    void setBadge(std::string_view name, int count);

    LevelLock randomShopLock_;
};

}  // namespace talvek
