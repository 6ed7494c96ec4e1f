/*
 * Writes and reads 32-bit numbers as four bytes, the highest first: 258 becomes 0, 0, 1, 2.
 */
#pragma once

#include <cstdint>
#include <vector>

namespace talvek {

// Numbers as the game's connections carry them.
inline void appendBigEndian(std::vector<std::uint8_t>& bytes, std::int32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) {
        bytes.push_back(static_cast<std::uint8_t>(static_cast<std::uint32_t>(number) >> shift));
    }
}

// The caller must make sure that four bytes can be read.
inline std::int32_t readBigEndian(const std::uint8_t* bytes) {
    std::uint32_t number = 0;
    for (int index = 0; index < 4; ++index) number = number << 8 | bytes[index];
    return static_cast<std::int32_t>(number);
}

}  // namespace talvek
