/*
 * Checks the clock, which has a running time and a wall time, its conversion to calendar fields,
 * and the random numbers. The clock moves only when it is told to, so most results are compared
 * exactly.
 */
#include "stage/clock.h"

#include "stage/random.h"

namespace stage {
namespace {

TEST(Clock, StandsStillBetweenStepsAndMovesBothTimes) {
    Clock clock;
    clock.step(0);
    clock.setWallTime(1'400'000'000'000);
    const auto start = clock.milliseconds();
    clock.step(16.5);
    EXPECT_DOUBLE_EQ(clock.milliseconds() - start, 16.5);
    EXPECT_DOUBLE_EQ(clock.wallTime(), 1'400'000'000'016.5);
}

TEST(Clock, OnlyTheDevicesOwnTimeJumpsWhenThePlayerSetsIt) {
    Clock clock;
    clock.step(0);
    // An hour back, 365 days forward and 730 days back, each counted from where the round before
    // left the wall time.
    for (const double hours : {-1.0, 8760.0, -17520.0}) {
        const double before = clock.milliseconds(), wall = clock.wallTime();
        clock.setWallTime(wall + hours * 3'600'000);
        EXPECT_DOUBLE_EQ(clock.milliseconds(), before);
        clock.step(5);
        EXPECT_DOUBLE_EQ(clock.milliseconds(), before + 5);
        EXPECT_DOUBLE_EQ(clock.wallTime(), wall + hours * 3'600'000 + 5);
    }
}

TEST(Clock, TurnsTimesIntoTheCalendarOfItsZoneAndBack) {
    struct Case {
        const char* zone;
        double time;
        CalendarTime calendar;
    };
    // Times are milliseconds since the start of 1970 in UTC. Months count from 1 and days of the
    // week from Sunday as 0. An empty CalendarTime stands for time 0 itself.
    const Case cases[] = {
        {"UTC", 0, {}},
        {"UTC", -1, {1969, 12, 31, 23, 59, 59, 999, 3}},
        {"Asia/Shanghai", 1'401'588'000'000, {2014, 6, 1, 10, 0, 0, 0, 0}},
        {"America/New_York",
         1'394'348'400'000,
         {2014, 3, 9, 3, 0, 0, 0, 0}},  // the hour from 2 to 3 is skipped
    };
    Clock clock;
    for (const auto& [zone, time, expected] : cases) {
        ASSERT_TRUE(clock.setTimeZone(zone));
        const auto found = clock.calendar(time);
        EXPECT_EQ(std::tie(found.year, found.month, found.day, found.hour, found.minute, found.second,
                           found.millisecond, found.dayOfWeek),
                  std::tie(expected.year, expected.month, expected.day, expected.hour, expected.minute,
                           expected.second, expected.millisecond, expected.dayOfWeek))
            << zone << " " << time;
        // The way back must give the same instant, even right behind the skipped hour.
        EXPECT_EQ(clock.wallTime(found), time) << zone;
    }
    EXPECT_FALSE(clock.setTimeZone("Moon/Tycho"));
    // An unknown zone is refused and the one set before stays in force.
    EXPECT_EQ(clock.timeZone(), "America/New_York");
    clock.setTimeZone("UTC");
    // Day 0 of March is the day before the first, which is 29 February in the leap year 2016.
    EXPECT_EQ(clock.calendar(clock.wallTime({.year = 2016, .month = 3, .day = 0})).day, 29);
}

TEST(Random, RepeatsItselfFromASeedAndKeepsItsBounds) {
    Random one, two;
    one.seed(7);
    two.seed(7);
    std::set<std::int64_t> seen;
    for (int i = 0; i < 200; ++i) {
        const auto real = one.real();
        EXPECT_EQ(real, two.real());
        EXPECT_TRUE(real >= 0 && real < 1);
        seen.insert(one.integer(-1, 1));
        // Both generators must make the same draws in the same order, or the next real() would
        // differ.
        two.integer(-1, 1);
    }
    // Both bounds can be drawn.
    EXPECT_EQ(seen, (std::set<std::int64_t>{-1, 0, 1}));
    EXPECT_NE(Random::secureBytes(16), Random::secureBytes(16));
}

}  // namespace
}  // namespace stage
