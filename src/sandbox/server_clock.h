#pragma once

#include <cstdint>

#include "stage/clock.h"

namespace sandbox {

// The server's time: the machine's, and as much later as game masters have moved it. Times are milliseconds
// since 1970. A day of the game begins at the hour at which the campaign's tries come back.
class ServerClock {
  public:
    static constexpr double second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;

    explicit ServerClock(double& offset) : offset_(offset) {}

    double now() const;
    void advance(double milliseconds) { offset_ += milliseconds; }

    std::int32_t today() const { return dayOf(now()); }
    std::int32_t dayOf(double time) const;                       // each day has the next number
    std::int32_t thisWeek() const { return (today() + 3) / 7; }  // from Monday; day 0 was a Thursday
    // The calendar's day with the hour as a part of it, such as 20000.5 from noon to one o'clock.
    double dayAndHour(double time) const;
    // Whether that hour of the day has come between two such times.
    static bool hasCome(int hourOfDay, double since, double until);
    stage::CalendarTime calendar() const;
    double todayAt(int hourOfDay, int minuteOfHour = 0) const;  // on the calendar's day

  private:
    double& offset_;  // kept with the players
};

}  // namespace sandbox
