/*
 * Turns reals into texts and whole numbers while hiding the tiny errors of binary storage.
 * `percentText` builds on the others: it cuts with `cutToWhole` first, so that the rounding in
 * `numberText` finds nothing left to round up.
 */
#include "talvek/core/util/number_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

namespace talvek {

std::string numberText(double value, int decimals) {
    // The tolerance keeps what only misses a half by the way reals are stored.
    const double unit = std::pow(10, decimals);
    // 1.005 * 100 is stored as slightly less than 100.5; with the tolerance it still becomes 101
    // and so "1.01".
    const double rounded = std::floor(value * unit + 0.5 + 1e-9) / unit;
    char digits[64];
    // A negative zero is replaced, or -0.001 with two decimals would read "-0".
    std::snprintf(digits, sizeof digits, "%.*f", decimals, rounded == 0 ? 0 : rounded);
    std::string text = digits;
    // Without a point the zeros at the end belong to the number: 100 must not become "1".
    if (text.find('.') == std::string::npos) return text;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

std::string decimalText(double value) {
    char digits[400];  // enough for the largest and the smallest real
    const auto written =
        std::to_chars(digits, digits + sizeof digits, value == 0 ? 0 : value, std::chars_format::fixed);
    return {digits, written.ptr};
}

std::int64_t cutToWhole(double value) {
    // Just below 2^63, so the cast can't overflow, even for infinity.
    constexpr double largest = 9e18;
    if (std::isnan(value)) return 0;
    return static_cast<std::int64_t>(std::clamp(value + std::copysign(1e-7, value), -largest, largest));
}

std::string percentText(double fraction, int decimals) {
    const double unit = std::pow(10, decimals);
    // 0.0525 with one decimal: 52.5 is cut to 52, divided by 10 and written as "5.2%".
    return numberText(static_cast<double>(cutToWhole(fraction * 100 * unit)) / unit, decimals) + "%";
}

}  // namespace talvek
