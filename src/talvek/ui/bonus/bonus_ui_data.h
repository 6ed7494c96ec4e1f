#pragma once

#include <optional>
#include <vector>

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// A row in a list of rewards that can be claimed; done once the progress has reached its goal.
struct BonusUiData : Record {
    std::string id;
    std::string subId;            // the reward line
    std::int32_t bonusType = -1;  // of BonusManager; -1 for what doesn't come from there
    std::int32_t rewardType = -1;
    std::string bonusName;
    std::string bonusDescription;
    std::int32_t CompleteCondition = 0;
    std::int32_t ConditionMax = 0;  // 0 shows no progress
    std::optional<ShareCardData> bonusUiData;
};

// A step of the bonus for all gold bought.
struct InpourBonusUiData : Record {
    std::int32_t curInpourNum = 0;
    std::int32_t targetInpourNum = 0;
    bool isOneTime = false;  // for the first purchase
    bool oneTimeInpourIsComplete = false;
    std::vector<ShareCardData> rewardAry;

    bool isReached() const { return isOneTime ? oneTimeInpourIsComplete : curInpourNum >= targetInpourNum; }
};

}  // namespace talvek
