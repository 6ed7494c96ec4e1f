#include "talvek/pvp/lastblood/last_blood_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(LastBloodModule)

void LastBloodModule::requestBasicData(Panel) {
    notBuilt("LastBloodModule.requestBasicData");
}

void LastBloodModule::showPanel() {
    notBuilt("LastBloodModule.showPanel");
}

void LastBloodModule::resetAfterConnection() {
    notBuilt("LastBloodModule.resetAfterConnection");
}

}  // namespace talvek
