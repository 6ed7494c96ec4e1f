#include "talvek/system/system_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(SystemModule)

void SystemModule::init() {
    notBuilt("SystemModule.init");
}

void SystemModule::showAccountPanel() {
    notBuilt("SystemModule.showAccountPanel");
}

void SystemModule::showAccountBound(const std::string&) {
    notBuilt("SystemModule.showAccountBound");
}

void SystemModule::showPanel() {
    notBuilt("SystemModule.showPanel");
}

}  // namespace talvek
