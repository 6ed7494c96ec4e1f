#include "talvek/premium/premium_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/msg/player_state.h"

namespace talvek {

double PremiumCondition::parseTime() const {
    return Utility::stringToDateTime(endDate + " " + endTime);
}

bool PremiumData::checkCondition(int32_t serverId, const std::string& userId, const std::string& gamerTag,
                                 const Received& received) const {
    if (!premiumCondition || premiumCondition->serverId != serverId) return false;
    if (stage::World::current().get<stage::Clock>().wallTime() > premiumCondition->parseTime()) return false;
    const auto* lines = findIn(received, id);
    if (lines && lines->size() == allReward.size()) return false;
    return premiumCondition->all || std::ranges::count(premiumCondition->userList, userId) ||
           std::ranges::count(premiumCondition->userList, gamerTag);
}

void PremiumDynamicData::initByMsgInfo(const SPremiumLoginInfo& info) {
    serverId = info.serverId;
    receivedMap = info.receivePremiumIdList;
}

}  // namespace talvek
