#include "talvek/activity/time_range.h"

#include <gtest/gtest.h>

#include "stage/clock.h"
#include "stage/world.h"

namespace talvek {
namespace {

TEST(TimeRangeTest, FindsTheNextStart) {
    stage::World world;
    auto& clock = world.get<stage::Clock>();
    clock.setTimeZone("UTC");
    using Time = stage::CalendarTime;
    const auto at = [](int month, int day, int hour, int minute, int second = 0, int year = 2024) {
        return Time{year, month, day, hour, minute, second};
    };
    const struct {
        std::vector<std::pair<const char*, const char*>> fields;
        Time begin;
        std::optional<Time> next;
    } cases[] = {
        {{}, at(5, 15, 10, 15, 42), at(5, 15, 10, 16)},
        {{{"minute", "0"}, {"hour", "20"}}, at(5, 15, 19, 30), at(5, 15, 20, 0)},
        {{{"minute", "0"}, {"hour", "20"}}, at(5, 15, 20, 0, 30), at(5, 16, 20, 0)},
        {{{"minute", "0/15"}}, at(5, 15, 10, 50), at(5, 15, 11, 0)},
        {{{"minute", "5,20"}, {"hour", "9"}}, at(5, 15, 9, 6), at(5, 15, 9, 20)},
        {{{"minute", "5,20"}, {"hour", "9"}}, at(5, 15, 9, 21), at(5, 16, 9, 5)},
        {{{"day", "1,15"}, {"hour", "0"}, {"minute", "0"}}, at(1, 30, 12, 0), at(2, 1, 0, 0)},
        {{{"day", "31"}, {"hour", "0"}, {"minute", "0"}}, at(4, 1, 10, 0), at(5, 31, 0, 0)},
        {{{"month", "2"}}, at(5, 15, 10, 0), at(2, 1, 0, 0, 0, 2025)},
        {{{"month", "13"}}, at(5, 15, 10, 0), std::nullopt},
        {{{"year", "2014/2"}}, at(5, 15, 10, 0), std::nullopt},
        {{{"year", "2024/2"}}, at(12, 31, 23, 59), at(1, 1, 0, 0, 0, 2026)},
        {{{"hour", "8,25"}}, at(5, 15, 10, 0), at(5, 16, 8, 0)},
        {{{"week", "1"}, {"day", "15"}}, at(5, 15, 10, 0), at(5, 20, 0, 0)},  // a Wednesday
        {{{"week", "7"}}, at(5, 15, 10, 0), at(5, 19, 0, 0)},
    };
    for (const auto& expected : cases) {
        TimeRange range;
        std::string description;
        for (const auto& [field, value] : expected.fields) {
            range.set(field, value);
            description += std::string(field) + " " + value + " ";
        }
        const auto next = range.readNextFireTime(clock.wallTime(expected.begin));
        EXPECT_EQ(next, expected.next ? std::optional(clock.wallTime(*expected.next)) : std::nullopt)
            << description;
    }
}

}  // namespace
}  // namespace talvek
