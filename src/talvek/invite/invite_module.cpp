#include "talvek/invite/invite_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(InviteModule)

void InviteModule::showPanel() {
    notBuilt("InviteModule.showPanel");
}

void InviteModule::loadInviteRequest() {
    notBuilt("InviteModule.loadInviteRequest");
}

void InviteModule::receiveRewardRequest(const std::string&) {
    notBuilt("InviteModule.receiveRewardRequest");
}

}  // namespace talvek
