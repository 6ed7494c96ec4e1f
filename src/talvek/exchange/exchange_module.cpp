#include "talvek/exchange/exchange_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(ExchangeModule)

void ExchangeModule::showExchangeShopPanel(int) {
    notBuilt("ExchangeModule.showExchangeShopPanel");
}

int ExchangeModule::exchangeAmount() {
    return notBuilt("ExchangeModule.exchangeAmount");
}

}  // namespace talvek
