#include "talvek/invite/invite_data.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"
#include "talvek/ui/bonus/bonus_ui_data.h"

namespace talvek {

InviteManager& InviteManager::instance() {
    return stage::World::current().get<InviteManager>();
}

std::vector<BonusUiData> InviteManager::getInviteRewardList() const {
    notBuilt("InviteManager.getInviteRewardList");
    return {};
}

std::int32_t InviteManager::getInviteRewardCompletedAmount() const {
    notBuilt("InviteManager.getInviteRewardCompletedAmount");
    return 0;
}

}  // namespace talvek
