/*
 * Tells the time since the clock was made and the time of day, and converts the latter to calendar
 * fields and back with ICU. Until the first step() both are read from the device, afterwards from
 * elapsed_ and wall_. The conversions share one calendar and change it even in const methods, so
 * two threads must not use a clock at once.
 */
#include "stage/clock.h"

#include <cmath>
#include <ctime>

#include <unicode/gregocal.h>
#include <unicode/timezone.h>

namespace stage {

namespace {

double read(clockid_t deviceClock) {
    timespec time{};
    clock_gettime(deviceClock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double deviceWallTime() {
    return std::floor(read(CLOCK_REALTIME));
}

}  // namespace

// ICU's calendar is dear to make and cheap to use, so one serves all conversions.
struct Clock::Calendar {
    UErrorCode error = U_ZERO_ERROR;
    icu::GregorianCalendar fields{error};

    int get(UCalendarDateFields field) { return fields.get(field, error); }
};

Clock::Clock() : start_(read(CLOCK_BOOTTIME)), calendar_(std::make_unique<Calendar>()) {}

Clock::~Clock() = default;

double Clock::milliseconds() const {
    return stepped_ ? elapsed_ : read(CLOCK_BOOTTIME) - start_;
}

double Clock::wallTime() const {
    return stepped_ ? wall_ : deviceWallTime() + wallOffset_;
}

void Clock::setWallTime(double time) {
    // Sets both forms, so the time holds whether the clock is running or stepped.
    wall_ = time;
    wallOffset_ = time - deviceWallTime();
}

void Clock::step(double milliseconds) {
    if (!stepped_) {
        // Both readings are taken before the flag changes, because milliseconds() and wallTime()
        // choose their source by it; time goes on from where it was.
        elapsed_ = this->milliseconds();
        wall_ = wallTime();
        stepped_ = true;
    }
    elapsed_ += milliseconds;
    wall_ += milliseconds;
}

bool Clock::setTimeZone(const std::string& name) {
    std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(name)));
    // ICU returns its unknown zone, not null, for a name that it doesn't know.
    if (*zone == icu::TimeZone::getUnknown()) return false;
    // The calendar takes ownership of the zone, hence release().
    calendar_->fields.adoptTimeZone(zone.release());
    return true;
}

std::string Clock::timeZone() const {
    icu::UnicodeString id;
    std::string name;
    calendar_->fields.getTimeZone().getID(id).toUTF8String(name);
    return name;
}

CalendarTime Clock::calendar(double wallTime) const {
    if (!std::isfinite(wallTime)) return {};
    auto& calendar = *calendar_;
    // ICU's functions do nothing when handed an earlier failure, so an error left here would spoil
    // every later conversion.
    calendar.error = U_ZERO_ERROR;
    calendar.fields.setTime(wallTime, calendar.error);
    return {.year = calendar.get(UCAL_EXTENDED_YEAR),
            .month = calendar.get(UCAL_MONTH) + 1,
            .day = calendar.get(UCAL_DATE),
            .hour = calendar.get(UCAL_HOUR_OF_DAY),
            .minute = calendar.get(UCAL_MINUTE),
            .second = calendar.get(UCAL_SECOND),
            .millisecond = calendar.get(UCAL_MILLISECOND),
            .dayOfWeek = calendar.get(UCAL_DAY_OF_WEEK) - UCAL_SUNDAY};
}

double Clock::wallTime(const CalendarTime& time) const {
    auto& calendar = *calendar_;
    calendar.error = U_ZERO_ERROR;
    // Removes what the last conversion left in the fields.
    calendar.fields.clear();
    calendar.fields.set(time.year, time.month - 1, time.day, time.hour, time.minute, time.second);
    calendar.fields.set(UCAL_MILLISECOND, time.millisecond);
    return calendar.fields.getTime(calendar.error);
}

}  // namespace stage
