#pragma once

#include <vector>

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// Hero materials that are used together, with the counts that the player holds.
struct MaterialCardGroupData : Record {
    std::string materialGroupID;
    std::string materialGroupName;
    std::int32_t haveAmount = 0;  // complete sets
    std::string description;
    std::string from;
    std::vector<ShareCardData> cardAry;
};

}  // namespace talvek
