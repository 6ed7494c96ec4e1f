/*
 * Writes and reads 32-bit integers with the highest byte first, and spells bytes as lowercase
 * hexadecimal text.
 */
#pragma once

#include <span>
#include <string>

#include "stage/bytes.h"

namespace sandbox {

// Numbers as the game's connections carry them.
inline void appendBigEndian(stage::Bytes& bytes, std::int32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) {
        // The outer cast keeps the low eight bits of each shift, so 258 gives 0, 0, 1, 2.
        bytes.push_back(static_cast<std::uint8_t>(static_cast<std::uint32_t>(number) >> shift));
    }
}

inline std::int32_t readBigEndian(std::span<const std::uint8_t> bytes) {
    std::uint32_t number = 0;
    // The span must hold at least four bytes; later ones are ignored.
    for (std::uint8_t byte : bytes.first(4)) number = number << 8 | byte;
    return static_cast<std::int32_t>(number);
}

// "0aff" for the bytes 10 and 255.
inline std::string hexadecimal(std::span<const std::uint8_t> bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (std::uint8_t byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

}  // namespace sandbox
