#pragma once

#include <string>

namespace talvek {

// A number with at most that many decimals, rounded half up, without trailing zeros: 12.50 becomes "12.5".
std::string numberText(double value, int decimals);

}  // namespace talvek
