#include "talvek/store/store_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

StoreModule& StoreModule::instance() {
    return stage::World::current().get<StoreModule>();
}

void StoreModule::buyRequest(const std::string&) {
    notBuilt("StoreModule.buyRequest");
}

void StoreModule::showStorePanel() {
    notBuilt("StoreModule.showStorePanel");
}

void StoreModule::refreshByReconnect() {
    notBuilt("StoreModule.refreshByReconnect");
}

}  // namespace talvek
