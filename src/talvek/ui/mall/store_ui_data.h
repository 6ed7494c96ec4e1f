#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// One of the store's four goods.
struct StoreUIData {
    std::string id;
    bool isEveryDay = false;  // the limit begins anew each day
    std::int32_t remainTimes = 0;
    std::int32_t cash = 0;  // the price
};

}  // namespace talvek
