#pragma once

#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// A gift of the VIP shop, or the one gift of a level.
struct VIPShopUiData : Record {
    std::string id;
    ShareCardData cardData;
    std::int32_t price = 0;
    std::int32_t lastBuyTimes = -1;  // left today; -1 for a level's gift
    bool cashIsEnough = true;
    bool isBuy = false;  // of a level's gift
};

// The page of one VIP level.
struct VIPLevelUiData : Record {
    std::int32_t lv = 0;
    std::int32_t lvCurr = 0;  // the player's
    std::string name;
    std::string clipFile;              // tells the privileges
    VIPShopUiData privilegedItemData;  // without an id where the level has no gift
};

}  // namespace talvek
