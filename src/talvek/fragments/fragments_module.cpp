#include "talvek/fragments/fragments_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(FragmentsModule)

void FragmentsModule::refreshByReconnect() {
    notBuilt("FragmentsModule.refreshByReconnect");
}

void FragmentsModule::showFragmentList(Kind) {
    notBuilt("FragmentsModule.showFragmentList");
}

void FragmentsModule::setDefaultSelectedBtn() {
    notBuilt("FragmentsModule.setDefaultSelectedBtn");
}

std::int32_t FragmentsModule::fragmentsAmount() {
    return notBuilt("FragmentsModule.fragmentsAmount");
}

}  // namespace talvek
