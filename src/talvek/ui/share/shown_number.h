#pragma once

#include <string_view>

#include "talvek/core/display/util/share_number.h"

namespace talvek {

// A text read as a whole number; 0 for any other text. Fractions are cut off.
int wholeNumber(std::string_view text);
inline int wholeNumber(const ShareNumber& shown) {
    return wholeNumber(shown.number());
}

}  // namespace talvek
