#include "talvek/randomShop/random_shop_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

RandomShopModule& RandomShopModule::instance() {
    return stage::World::current().get<RandomShopModule>();
}

void RandomShopModule::refreshByReconnect() {
    notBuilt("RandomShopModule.refreshByReconnect");
}

}  // namespace talvek
