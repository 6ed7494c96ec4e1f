#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

namespace talvek {

// Lists show the lineup first: the leader, the left wing, the right wing.
inline constexpr std::array<std::int32_t, 5> LINEUP_LIST_ORDER{2, 1, 0, 3, 4};
inline constexpr int PLACE_BEHIND_LINEUP = int(LINEUP_LIST_ORDER.size());

// Where the card of this slot stands in a list; PLACE_BEHIND_LINEUP for what is no slot.
constexpr int lineupListPlace(std::int32_t slot) {
    return int(std::ranges::find(LINEUP_LIST_ORDER, slot) - LINEUP_LIST_ORDER.begin());
}

}  // namespace talvek
