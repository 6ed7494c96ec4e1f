#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// One of the store's four goods.
struct StoreUIData {
    std::string id;
    bool isEveryDay = false;  // the limit begins anew each day
    std::int32_t remainTimes = 0;
    std::int32_t cash = 0;    // the price
    std::int32_t places = 0;  // by which a bag grows
};

}  // namespace talvek
