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

std::optional<std::int32_t> LastBloodModule::readOpenLevel() const {
    notBuilt("LastBloodModule.readOpenLevel");
    return std::nullopt;
}

bool LastBloodModule::isHaveNewInfo() const {
    return notBuilt("LastBloodModule.isHaveNewInfo");
}

std::int32_t LastBloodModule::lastBloodAmount() const {
    return notBuilt("LastBloodModule.lastBloodAmount");
}

void LastBloodModule::resetAfterConnection() {
    notBuilt("LastBloodModule.resetAfterConnection");
}

}  // namespace talvek
