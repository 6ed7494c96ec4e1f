#pragma once

#include <algorithm>
#include <cstdint>

namespace talvek {

// A level, or how often something was bought, as it is taken in from the server. The bound lies far beyond
// any real one, and is low enough for the rules to add to it and multiply by it in 32 bits.
constexpr std::int32_t boundedCount(std::int32_t count) {
    return std::clamp(count, 0, 9999);
}

// Amounts are added up in 64 bits, and come back to 32 through this.
constexpr std::int32_t cappedAmount(std::int64_t amount) {
    return std::int32_t(std::clamp<std::int64_t>(amount, INT32_MIN, INT32_MAX));
}

// How full a bar is, from 0 to 1. One without a maximum is empty.
constexpr double shareOf(std::int64_t amount, std::int64_t maximum) {
    return maximum > 0 ? double(std::clamp<std::int64_t>(amount, 0, maximum)) / double(maximum) : 0;
}

}  // namespace talvek
