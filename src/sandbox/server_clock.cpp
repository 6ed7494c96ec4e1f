/*
 * Computes the server's time as the machine's clock plus a stored offset, and breaks times into
 * game days, calendar days and hours.
 */
#include "sandbox/server_clock.h"

#include <chrono>
#include <cmath>

#include "stage/world.h"
#include "talvek/user/day_hours.h"

namespace sandbox {

namespace {

stage::Clock& machineClock() {
    return stage::World::current().get<stage::Clock>();
}

std::int32_t daysUntil(const stage::CalendarTime& date) {
    namespace chrono = std::chrono;
    const auto day = chrono::sys_days(chrono::year(date.year) / date.month / date.day);
    return static_cast<std::int32_t>(day.time_since_epoch().count());
}

}  // namespace

double ServerClock::now() const {
    return machineClock().wallTime() + offset_;
}

std::int32_t ServerClock::dayOf(double time) const {
    const auto date = machineClock().calendar(time);
    // If the game's day begins at 5, 4:59 still belongs to the day before.
    return daysUntil(date) - (date.hour < talvek::hourOf(talvek::Daily::game, nullptr) ? 1 : 0);
}

double ServerClock::dayAndHour(double time) const {
    const auto date = machineClock().calendar(time);
    return daysUntil(date) + date.hour / 24.0;
}

bool ServerClock::hasCome(int hourOfDay, double since, double until) {
    const auto daysBegun = [hourOfDay](double time) {
        // Rounding restores the whole hour, as 1/24 is inexact. For hour 12, 20000.5 gives 480012
        // - 12, or day 20000, while eleven o'clock gives 19999; so noon has come between them.
        return std::floor((std::round(time * 24) - hourOfDay) / 24);
    };
    return daysBegun(since) < daysBegun(until);
}

stage::CalendarTime ServerClock::calendar() const {
    return machineClock().calendar(now());
}

double ServerClock::todayAt(int hourOfDay, int minuteOfHour) const {
    const auto date = calendar();
    return machineClock().wallTime({date.year, date.month, date.day, hourOfDay, minuteOfHour});
}

}  // namespace sandbox
