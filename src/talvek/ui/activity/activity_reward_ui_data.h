#pragma once

#include <vector>

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// A step of an activity that rewards buying or spending gold. It is reached once the first number is no less
// than the second.
struct ActivityRewardUiData : Record {
    std::int32_t curInpourNum = 0;
    std::int32_t targetInpourNum = 0;
    std::vector<ShareCardData> rewardAry;
};

// The notice of a game event.
struct ActivityInfoUiData : Record {
    std::string activityName;
    std::int32_t activityType = 0;  // login, level, food ranking, fighting ranking, top-up, spending
    std::string activityDis;
    std::string activityOpenTime;  // the countdown, or when it starts
    bool activityIsOpen = false;
    std::vector<ShareCardData> rewardAry;
};

}  // namespace talvek
