#pragma once

#include "talvek/core/record.h"

namespace talvek {

// What the list of servers shows of one.
struct SelectServerUIData : Record {
    std::string id;
    std::string name;
    std::string areaName;
    int32_t index = 0;
    std::string type;
    std::string status;
    bool isCurrent = false;
};

}  // namespace talvek
