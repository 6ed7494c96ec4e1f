#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct ItemCardItemClickEvent;
struct MysteryShopItemEvent;
struct SShopBuyResponse;
struct SShopError;
struct SShopResetResponse;

// The mystery shop: three goods, each sold once. A few times a day the player has the server draw new ones,
// for free with a wait in between, or at once for gold. Both allowances return at midnight.
class RandomShopModule : public Module {
  public:
    static RandomShopModule& instance();
    RandomShopModule();

    void showMysterShopPanel(std::int32_t vipLevel);
    void refreshByReconnect();

    // "Pray for free after 1 Hours 30 Minutes". With the floor, the minutes are never shown as 0.
    enum class MinuteFloor : bool { none, one };
    static std::string createTimeString(int minutes, MinuteFloor floor = MinuteFloor::one);

  private:
    void refreshPanel(std::int32_t vipLevel);
    void refreshResetTime(MinuteFloor floor = MinuteFloor::one);
    void registerTimer();
    void onMinuteUpdate();

    void requestFreeReset();
    void requestCashReset();
    void requestBuyShopGood(const MysteryShopItemEvent& event);
    void onClickCardInfo(const ItemCardItemClickEvent& event);
    void onBack();

    void onResetResponse(const SShopResetResponse& answer);
    void onBuyResponse(const SShopBuyResponse& answer);
    void onOperationError(const SShopError& error);
};

}  // namespace talvek
