#include "talvek/bonus/cumulative_login_reward_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

CumulativeLoginRewardModule& CumulativeLoginRewardModule::instance() {
    return stage::World::current().get<CumulativeLoginRewardModule>();
}

void CumulativeLoginRewardModule::showRewardPanel(Then) {
    notBuilt("CumulativeLoginRewardModule.showRewardPanel");
}

}  // namespace talvek
