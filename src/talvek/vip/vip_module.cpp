#include "talvek/vip/vip_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(VIPModule)

void VIPModule::showPanel() {
    notBuilt("VIPModule.showPanel");
}

}  // namespace talvek
