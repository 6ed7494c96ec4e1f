#include <nlohmann/json.hpp>

#include "talvek/user/user.h"
#include "talvek/vip/vip_logic.h"
#include "tests/support/player_check.h"

namespace {

using namespace talvek;

const tests::PlayerCheck mallCheck([](nlohmann::json& client, nlohmann::json& server, sandbox::Account&) {
    const auto& user = User::instance();
    const auto rules = user.userData();
    for (auto* side : {&client, &server}) {
        // Past the reset hour, each side drops yesterday's counts only when it next needs them.
        if (isNewVipShopDay(user)) side->erase("VipResidueTime");
        if (rules && Utility::checkDayTimePoint(user.storeData.lastBuyEnergyTime, rules->energyBuyResetTime))
            (*side)["storeData"]["buyEnergyTimes"] = 0;
        // No message between two logins names the activity that has begun.
        (*side)["inpourData"]["currentInpourActivityID"] = (*side)["inpourData"]["currentConsumeActivityID"] =
            "";
    }
});

}  // namespace
