#pragma once

#include <compare>
#include <string_view>

namespace talvek {

// The one order of texts in every sorted list, for names and design ids alike: as in a dictionary, "apple"
// before "Bear", whatever the device's language. Digits count as characters, so "10" comes before "9".
//
//     if (const auto order = compareTexts(one.dataId, other.dataId); order != 0) return order < 0;
std::weak_ordering compareTexts(std::string_view one, std::string_view other);

}  // namespace talvek
