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

}  // namespace talvek
