#pragma once

#include <cstdint>
#include <string>

#include "talvek/core/record.h"

namespace talvek {

// Something for sale on the recharge screen.
struct InpourUIData : Record {
    std::int32_t uiPos = 0;
    std::string id;
    std::int32_t amount = 0;
    double price = 0;
    std::int32_t extra = 0;
    std::string description;
    std::int32_t symbolType = 0;  // the currency sign
};

// The month card or the legend box, which run for some days.
struct InpourTermUIData {
    std::string id;  // empty when it isn't for sale
    double price = 0;
    bool isBuy = false;        // it was bought, and still runs
    std::int32_t lastDay = 0;  // days left
};

}  // namespace talvek
