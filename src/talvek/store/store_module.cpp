#include "talvek/store/store_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(StoreModule)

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
