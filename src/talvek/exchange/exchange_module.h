#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The shop in which things are traded for others.
class ExchangeModule : public Module {
  public:
    static ExchangeModule& instance();

    void showExchangeShopPanel(int tab = 0);
    int exchangeAmount();  // the offers that the player can pay for
};

}  // namespace talvek
