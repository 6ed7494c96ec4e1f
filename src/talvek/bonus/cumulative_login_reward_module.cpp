#include "talvek/bonus/cumulative_login_reward_module.h"

#include "talvek/core/util/not_built.h"
#include "talvek/home/home_module.h"

namespace talvek {

TALVEK_MODULE(CumulativeLoginRewardModule)

void CumulativeLoginRewardModule::showRewardPanel(Then then) {
    notBuilt("CumulativeLoginRewardModule.showRewardPanel");
    goHome(then);  // until there is a panel to close
}

void CumulativeLoginRewardModule::goHome(Then then) {
    if (then == Then::homeWithGuide) HomeModule::instance().checkHomeGuide();
    HomeModule::instance().showPanelHome(HomeModule::Guide::none);
}

}  // namespace talvek
