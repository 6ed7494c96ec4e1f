#include "talvek/core/util/number_text.h"

#include <cmath>
#include <cstdio>

namespace talvek {

std::string numberText(double value, int decimals) {
    // The tolerance keeps what only misses a half by the way reals are stored.
    const double unit = std::pow(10, decimals);
    const double rounded = std::floor(value * unit + 0.5 + 1e-9) / unit;
    char digits[64];
    std::snprintf(digits, sizeof digits, "%.*f", decimals, rounded == 0 ? 0 : rounded);
    std::string text = digits;
    if (text.find('.') == std::string::npos) return text;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

}  // namespace talvek
