#pragma once

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// What the player can get for the letters of books.
struct ArtOfWarLetterExchangeUiData : Record {
    std::string id;
    std::string subId;
    std::int32_t bonusType = -1;
    std::int32_t rewardType = -1;
    std::string name;
    std::string description;
    std::int32_t CompleteCondition = 0;  // letters held
    std::int32_t ConditionMax = 0;       // letters needed
    ShareCardData cardUiData;
    std::int32_t needMoney = 0;
    std::int32_t needCash = 0;
    bool moneyIsEnough = true;
    bool cashIsEnough = true;
};

}  // namespace talvek
