/*
 * Works out which premium rewards the player can still collect. PremiumManager filters the design
 * data with checkCondition, sorts what is left by its end and makes rows of the rewards not yet
 * received. The server and the received rewards come from the login message, so initByMsgInfo has
 * to run before the list means anything.
 */
#include "talvek/premium/premium_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/msg/player_state.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"

namespace talvek {

double PremiumCondition::parseTime() const {
    return Utility::stringToDateTime(endDate + " " + endTime);
}

bool PremiumData::checkCondition(int32_t serverId, const std::string& userId, const std::string& gamerTag,
                                 const PremiumDynamicData::Received& received) const {
    if (!premiumCondition || premiumCondition->serverId != serverId) return false;
    // An end that parses to NaN makes this comparison false, so such a premium never runs out.
    if (stage::World::current().get<stage::Clock>().wallTime() > premiumCondition->parseTime()) return false;
    const auto* lines = findIn(received, id);
    // Compares only the numbers: as many received lines as rewards means that nothing is left.
    if (lines && lines->size() == allReward.size()) return false;
    return premiumCondition->all || std::ranges::count(premiumCondition->userList, userId) ||
           std::ranges::count(premiumCondition->userList, gamerTag);
}

std::vector<BonusUiData> PremiumManager::getPremiumList() const {
    const User& user = User::instance();
    const auto rules = user.userData();
    // Missing user data or a negative limit gives 0, and then no row is offered.
    const std::size_t most = rules ? std::max(0, rules->premiumMax) : 0;
    std::vector<std::pair<double, std::shared_ptr<PremiumData>>> offered;
    for (const auto& [id, premium] : mapDesignData) {
        if (premium && premium->checkCondition(user.premiumData.serverId, user.id, user.gamerTag,
                                               user.premiumData.receivedMap)) {
            // One that never ends comes last.
            const double end = premium->premiumCondition->parseTime();
            offered.emplace_back(std::isnan(end) ? HUGE_VAL : end, premium);
        }
    }
    std::ranges::stable_sort(offered, {}, [](const auto& one) { return one.first; });

    std::vector<BonusUiData> list;
    for (const auto& [end, premium] : offered) {
        const auto& received = lookUp(user.premiumData.receivedMap, premium->id);
        std::vector<BonusUiData> rows;
        for (const auto& line : premium->allReward) {
            if (!line || std::ranges::count(received, line->id)) continue;
            BonusUiData& row = rows.emplace_back();
            row.id = premium->id;
            row.subId = line->id;
            row.bonusName = line->name;
            row.bonusDescription = line->description;
            row.CompleteCondition = row.ConditionMax = 1;
            row.rewardType = line->type;
            row.bonusUiData = line->readShareCardData();
        }
        // The limit counts rows, and a premium is shown whole or not at all. With a limit of 5 and
        // premiums of 3, 4 and 2 rows, the second is skipped and the third still fits.
        if (list.size() + rows.size() > most) continue;
        std::ranges::move(rows, std::back_inserter(list));
    }
    return list;
}

void PremiumDynamicData::initByMsgInfo(const SPremiumLoginInfo& info) {
    // Replaces both values; nothing received earlier is merged in.
    serverId = info.serverId;
    receivedMap = info.receivePremiumIdList;
}

}  // namespace talvek
