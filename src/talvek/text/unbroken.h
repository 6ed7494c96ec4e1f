#pragma once

#include <string>

namespace talvek {

// Words that stay in one line where a text wraps, such as the name of a thing and how many there are.
inline std::string unbroken(const std::string& words) {
    std::string text;
    for (const char letter : words) letter == ' ' ? text += "\u00A0" : text += letter;
    return text;
}

}  // namespace talvek
