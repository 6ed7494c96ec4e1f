#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// Short texts that nobody else has. One serves as the id of a new device, which is a guest's only secret:
// nobody must be able to guess it.
class GUID {
  public:
    static constexpr std::int32_t RANDOM_SECOND_MAX = 916132831;  // five digits of 62
    static constexpr std::int32_t MAX_COUNT = 3834;

    // The time, a random number and a count, 3 to 12 characters of 0-9, A-Z and a-z.
    static std::string createGUID();
};

}  // namespace talvek
