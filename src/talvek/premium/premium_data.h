#pragma once

#include "talvek/monster/monster_data.h"
#include "talvek/premium/premium_dynamic_data.h"

// Gifts that the operators issue to the players of one server.
namespace talvek {

struct BonusUiData;

struct PremiumCondition : Record {
    int32_t serverId = 0;
    std::string endDate;  // "2014-06-01"
    std::string endTime;  // "10:00"
    bool all = false;
    std::vector<std::string> userList;  // ids or gamer tags, unless it is for all

    double parseTime() const;  // the end; not a number, and so never, when the texts are no date

    TALVEK_RECORD(PremiumCondition, Record, "talvek.premium.PremiumCondition", serverId, endDate, endTime,
                  all, userList)
};

struct PremiumData : DesignData {
    std::string premiumName;
    std::string description;
    std::shared_ptr<PremiumCondition> premiumCondition;
    std::vector<std::shared_ptr<RewardData>> allReward;  // each is claimed by itself, by its id

    // Whether the player may still claim something of it.
    bool checkCondition(int32_t serverId, const std::string& userId, const std::string& gamerTag,
                        const PremiumDynamicData::Received& received) const;

    TALVEK_RECORD(PremiumData, DesignData, "talvek.premium.PremiumData", premiumName, description,
                  premiumCondition, allReward)
};

struct PremiumManager : DataManager<PremiumManager, PremiumData> {
    // A row for each line that the player can claim, those that end first in front. A premium whose rows
    // don't all fit into the list is left out.
    std::vector<BonusUiData> getPremiumList() const;

    TALVEK_RECORD(PremiumManager, DataManager, "talvek.premium.PremiumManager")
};

}  // namespace talvek
