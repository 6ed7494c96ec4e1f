#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// One kind of fragment that the player holds.
struct FragmentUiData : Record {
    std::string fragmentId;  // also the design id of what it makes
    std::string name;
    std::int32_t userAmount = 0;
    std::int32_t userCommonAmount = 0;    // the player's universal fragments
    std::int32_t requireAmount = 0;       // for one card
    std::int32_t commonCanUseAmount = 0;  // of which so many may be universal
    std::int32_t type = 0;                // a fragment type of Constant
    std::int32_t color = 1;
    std::int32_t profession = -1;  // of the hero; for a scroll the kind of equipment
    std::string icon;
    bool canUse = false;
    ShareCardData product;  // the card that they make

    std::int32_t usableCommonAmount() const { return std::min(userCommonAmount, commonCanUseAmount); }
    void checkValid() { canUse = requireAmount <= std::int64_t(userAmount) + usableCommonAmount(); }
};

}  // namespace talvek
