/*
 * Turns bytes into lowercase hexadecimal text, two digits for each with the high half first; no
 * bytes give an empty text.
 */
#pragma once

#include <span>
#include <string>

#include "stage/bytes.h"

namespace sandbox {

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
