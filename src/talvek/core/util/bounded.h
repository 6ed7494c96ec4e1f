#pragma once

#include <algorithm>
#include <cstdint>

namespace talvek {

// A level, or how often something was bought, as it is taken in from the server. The bound lies far beyond
// any real one, and is low enough for the rules to add to it and multiply by it in 32 bits.
constexpr std::int32_t boundedCount(std::int32_t count) {
    return std::clamp(count, 0, 9999);
}

}  // namespace talvek
