#pragma once

#include <cstdint>
#include <vector>

namespace stage {

using Bytes = std::vector<std::uint8_t>;

}  // namespace stage
