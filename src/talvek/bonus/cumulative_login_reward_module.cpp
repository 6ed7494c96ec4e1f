#include "talvek/bonus/cumulative_login_reward_module.h"

#include "talvek/core/util/not_built.h"
#include "talvek/home/home_module.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(CumulativeLoginRewardModule)

CumulativeLoginRewardModule::CumulativeLoginRewardModule() {
    stage::World::current().get<UserNotices>().levelReached.add(
        {this, "level", [this](std::int32_t level) {
             showPanelStatus = level == CumulativeLoginRewardManager::instance().openLevel;
         }});
}

void CumulativeLoginRewardModule::onUserChangeExp() {
    notBuilt("CumulativeLoginRewardModule.onUserChangeExp");
    showPanelStatus = false;
}

void CumulativeLoginRewardModule::showRewardPanel(Then then) {
    notBuilt("CumulativeLoginRewardModule.showRewardPanel");
    goHome(then);  // until there is a panel to close
}

void CumulativeLoginRewardModule::goHome(Then then) {
    if (then == Then::homeWithGuide) HomeModule::instance().checkHomeGuide();
    HomeModule::instance().showPanelHome(HomeModule::Guide::none);
}

}  // namespace talvek
