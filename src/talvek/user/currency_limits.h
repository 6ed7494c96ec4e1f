#pragma once

#include <cstdint>

namespace talvek {

// The most that a player can own; what comes on top is lost.
struct CurrencyLimits {
    static constexpr std::int32_t money = 2'000'000'000, cash = money, pvpPoints = money, loyalty = 30'000;
};

}  // namespace talvek
