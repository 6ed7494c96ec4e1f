#include <nlohmann/json.hpp>

#include "talvek/battle/instance_data.h"
#include "tests/support/player_check.h"

namespace {

using namespace talvek;

// No message tells of a new day's waves: the client gets them at a login, or when its screen asks.
const tests::PlayerCheck lastBloodCheck([](nlohmann::json& client, nlohmann::json& server,
                                           sandbox::Account& account) {
    const auto& option = InstanceManager::instance().option;
    const double lastLogin = account.user->lastInstanceTime;
    if (option && Utility::checkDayTimePoint(lastLogin, option->resetHour))
        client["lbWaveLeft"] = server["lbWaveLeft"];
});

}  // namespace
