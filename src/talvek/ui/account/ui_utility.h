#pragma once

#include <string>
#include <string_view>

namespace talvek {

struct UiUtility {
    static constexpr std::size_t leastPassword = 6;  // characters

    static bool checkEmail(std::string_view email);
    // A line of the hints below the fields of an account.
    static std::string tip(std::string_view key);
};

}  // namespace talvek
