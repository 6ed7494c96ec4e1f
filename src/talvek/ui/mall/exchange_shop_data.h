#pragma once

#include <optional>
#include <vector>

#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// One offer of the exchange shop, as its row and its own page show it.
struct ExchangeShopData : Record {
    std::string id;
    std::string exchangeTitle;
    std::int32_t exchangeTimes = 0;  // how often the player can pay for it
    std::optional<ShareCardData> exchangeTargetCard;
    // `amount` is what one exchange takes, `amountMin` what the player has to spare.
    std::vector<ShareCardData> exchangeMaterial;
};

}  // namespace talvek
