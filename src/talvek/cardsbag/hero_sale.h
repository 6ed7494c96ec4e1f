#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "talvek/shareCard/share_card_data.h"

namespace talvek {

struct HeroUiData;

// Which of the player's heroes may be sold, and what they bring. The server's answer names no price, so the
// client works it out the same way.
struct HeroSale {
    // What the player may tick, with prices: money cards from the dearest down, then the weakest first.
    static std::vector<HeroUiData> getSellHeroUiDataList();
    // What "sell all" takes: money and auto-select cards that are in no formation and have no bodyguard.
    static std::vector<std::string> spareHeroIds();

    explicit HeroSale(const std::vector<std::string>& heroIds);  // heroes that are gone don't count

    std::int32_t money = 0;
    std::vector<ShareCardData> groups;  // one card for all of the same design, stars and level
    bool includesGuards = false;
};

}  // namespace talvek
