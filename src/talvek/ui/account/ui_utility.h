#pragma once

#include <string>
#include <string_view>

namespace talvek {

struct UiUtility {
    static bool checkEmail(std::string_view email);
    static bool isTooShort(std::string_view password);
    // A line of the hints below the fields of an account.
    static std::string tip(std::string_view key);
};

}  // namespace talvek
