#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace talvek {

// What a piece of equipment, a book, a rank or a formation adds to a hero's attributes, by the property ids
// of `Constant`. Rates are fractions: 0.05 is 5 %.
using PropertyValues = std::map<std::string, double>;

// 0 for what isn't in it.
inline double readEffect(const PropertyValues& values, std::int32_t property) {
    const auto found = values.find(std::to_string(property));
    return found == values.end() ? 0 : found->second;
}

}  // namespace talvek
