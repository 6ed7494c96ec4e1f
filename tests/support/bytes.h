/*
 * Turns readable descriptions into bytes and bytes into readable digits, for comparing binary data
 * in tests. The two are not exact opposites: "06 'abc'" is read as four bytes, which are written
 * as "06 61 62 63".
 */
#pragma once

#include <string>

#include "stage/bytes.h"

namespace tests {

// Hexadecimal digits, with texts in quotes: "06 07 'abc'".
inline stage::Bytes bytes(const std::string& description) {
    stage::Bytes bytes;
    for (std::size_t place = 0; place < description.size();) {
        if (description[place] == ' ') {
            ++place;
        } else if (description[place] == '\'') {
            const std::size_t end = description.find('\'', place + 1);
            bytes.insert(bytes.end(), description.begin() + place + 1, description.begin() + end);
            place = end + 1;
        } else {
            // Two digits make one byte, "1F" being 31, so small values need their leading zero.
            bytes.push_back(std::stoi(description.substr(place, 2), nullptr, 16));
            place += 2;
        }
    }
    return bytes;
}

// "06 07 61 62 63"
inline std::string hex(const stage::Bytes& bytes) {
    std::string text;
    for (const std::uint8_t byte : bytes) {
        // The upper and lower four bits: 75 gives '4' and 'B'. No zero ends the array, hence the
        // length below.
        const char digits[] = {"0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
        text += (text.empty() ? "" : " ") + std::string(digits, 2);
    }
    return text;
}

}  // namespace tests
