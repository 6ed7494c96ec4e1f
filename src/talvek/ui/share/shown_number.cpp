/*
 * Parses a text as a double and cuts it to an integer at the end, so "3.7" gives 3, while "2/5" is
 * not read to its end and gives 0.
 */
#include "talvek/ui/share/shown_number.h"

#include <charconv>
#include <cmath>

#include "talvek/core/util/utility.h"
#include "talvek/core/value.h"

namespace talvek {

int wholeNumber(std::string_view text) {
    const std::string digits = Utility::trim(text);
    // from_chars takes no leading plus, so "+12" is read from the 1 on.
    const char* begin = digits.data() + (digits.starts_with('+') ? 1 : 0);
    const char* end = digits.data() + digits.size();
    double value = 0;
    const auto [rest, error] = std::from_chars(begin, end, value);
    // from_chars also accepts "inf" and "nan", hence the check for a finite value.
    return error == std::errc() && rest == end && std::isfinite(value) ? toInteger(value) : 0;
}

}  // namespace talvek
