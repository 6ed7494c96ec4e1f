#include "talvek/randomShop/random_shop_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(RandomShopModule)

void RandomShopModule::refreshByReconnect() {
    notBuilt("RandomShopModule.refreshByReconnect");
}

void RandomShopModule::showMysterShopPanel(std::int32_t) {
    notBuilt("RandomShopModule.showMysterShopPanel");
}

}  // namespace talvek
