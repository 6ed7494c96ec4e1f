#pragma once

#include <vector>

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// The reward of a day on which the player has logged in, or of a holiday.
struct LoginBonusUiData : Record {
    enum Kind : std::int32_t { HOLIDAY_REWARD = 0, COMMON_REWARD = 1 };
    std::string id;
    std::vector<ShareCardData> bonusList;
    std::string bonusTypeTxt;
    std::int32_t days = 0;      // 0 for a holiday
    bool isCanReceive = false;  // can be tapped
    bool isReceive = false;
    std::int32_t param = COMMON_REWARD;
};

// How far a new player is from the next card of the hero who is advertised.
struct LoginBonusTip {
    std::int32_t days = 0;
    std::int32_t cardNumber = 0;  // the number of that card among his, from 1; 0 when there is no further one
};

}  // namespace talvek
