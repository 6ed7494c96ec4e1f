#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// A number with at most that many decimals, rounded half up, without trailing zeros: 12.50 becomes "12.5".
std::string numberText(double value, int decimals);

// The shortest text that means this number, never with an exponent: "100000", "0.25".
std::string decimalText(double value);

// Cuts toward zero, but keeps a whole number that is only missed by the way reals are stored: 0.29 * 100
// gives 29. What is no number gives 0, and what is too large the largest.
std::int64_t cutToWhole(double value);

// A fraction as a percentage, cut and not rounded: 0.0525 becomes "5.2%", 0.05 "5%".
std::string percentText(double fraction, int decimals = 1);

}  // namespace talvek
