#include "sandbox/server_clock.h"

#include <chrono>

#include "talvek/battle/instance_data.h"

namespace sandbox {

namespace {

stage::Clock& machineClock() {
    return stage::World::current().get<stage::Clock>();
}

}  // namespace

double ServerClock::now() const {
    return machineClock().wallTime() + offset_;
}

std::int32_t ServerClock::dayOf(double time) const {
    namespace chrono = std::chrono;
    const auto date = machineClock().calendar(time);
    const auto days = chrono::sys_days(chrono::year(date.year) / date.month / date.day).time_since_epoch();
    const auto& option = talvek::InstanceManager::instance().option;
    return static_cast<std::int32_t>(days.count()) - (option && date.hour < option->resetHour ? 1 : 0);
}

stage::CalendarTime ServerClock::calendar() const {
    return machineClock().calendar(now());
}

double ServerClock::todayAt(int hourOfDay, int minuteOfHour) const {
    const auto date = calendar();
    return machineClock().wallTime({date.year, date.month, date.day, hourOfDay, minuteOfHour});
}

}  // namespace sandbox
