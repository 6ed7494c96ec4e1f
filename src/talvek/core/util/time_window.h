#pragma once

#include "talvek/core/core_constant.h"
#include "talvek/core/util/utility.h"

namespace talvek {

// A stretch of time as the design data gives it: a day, a time of that day, and how many minutes it lasts.
// What is no date never comes.
struct TimeWindow {
    TimeWindow(const std::string& date, const std::string& time, double minutes)
        : begin(Utility::stringToDateTime(date + " " + time)),
          end(begin + minutes * CoreConstant::MILLISECOND_PER_MINUTE) {}

    bool contains(double time) const { return begin < time && time < end; }

    double begin, end;
};

}  // namespace talvek
