#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The way to all shops, and where each of them leads back to. It asks their modules what the player can do
// there, and sends no request of its own.
class MallEntranceModule : public Module {
  public:
    static MallEntranceModule& instance();
    MallEntranceModule();

    void showMallEntrance();

  private:
    void refresh();
    void openRandomShopPanel();
    void openLotteryPanel();
    void openInpourPanel();
    void openStorePanel();
    void openExchangeShopPanel();
    void onVIPClick();
};

}  // namespace talvek
