#pragma once

#include <string>
#include <string_view>

namespace talvek {

// The word for days, hours or minutes under that key, to stand between a number and what follows it. English
// gets a blank on both sides, which the table has for some of these words only.
std::string timeUnit(std::string_view key);

}  // namespace talvek
