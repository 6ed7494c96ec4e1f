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

}  // namespace talvek
