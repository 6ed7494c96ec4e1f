#pragma once

#include <optional>

#include "talvek/core/record.h"

namespace talvek {

// When something opens again and again, in six fields like a line of cron: "*" for any value, "0/15" for a
// start and a step, "1,15" for a list, or one value. Times are the device's.
struct TimeRange : Record {
    std::string year = "*";
    std::string month = "*";  // from 1
    std::string day = "*";
    std::string week = "*";  // 1 for Monday to 7 for Sunday, which may also be 0; days don't count beside it
    std::string hour = "*";
    std::string minute = "*";
    int32_t duration = 0;  // minutes that each opening lasts

    // The first start in a later minute than `begin`; empty when it doesn't start within five years.
    std::optional<double> readNextFireTime(double begin) const;

    TALVEK_RECORD(TimeRange, Record, "talvek.activity.TimeRange", year, month, day, week, hour, minute,
                  duration)
};

}  // namespace talvek
