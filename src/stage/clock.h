#pragma once

#include <memory>
#include <string>

namespace stage {

// A time as a calendar and a clock on the wall show it. Months and days count from 1.
struct CalendarTime {
    int year = 1970;
    int month = 1;
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int millisecond = 0;
    int dayOfWeek = 4;  // Sunday is 0; only read, never needed on the way back to a time
};

// The time that the game lives by: everything that waits, moves or expires asks this clock. It runs with the
// device's clock until somebody steps it by hand, which is how a test plays a minute in a few milliseconds.
// All times are in milliseconds.
class Clock {
  public:
    Clock();
    ~Clock();

    // The time since the start of the world, with that which the device has slept. It only grows, whatever
    // the player does to the device's clock, so intervals are measured with it.
    double milliseconds() const;

    // The time since 1970 (UTC), as the device shows it: it jumps when the player sets the device's clock.
    double wallTime() const;
    void setWallTime(double time);

    // The first step stops the clock for good: from then on only steps move it. A step of 0 just stops it.
    void step(double milliseconds);
    bool isStepped() const { return stepped_; }

    // A name such as "Asia/Shanghai"; the device's own zone until one is set. False for an unknown name.
    bool setTimeZone(const std::string& name);
    std::string timeZone() const;

    // A time that is no number gives the first moment of 1970.
    CalendarTime calendar(double wallTime) const;

    // Fields beyond their range roll over, so that day 0 is the last day of the month before.
    double wallTime(const CalendarTime& calendar) const;

  private:
    struct Calendar;

    bool stepped_ = false;
    double start_;
    double elapsed_ = 0;     // while stepped
    double wall_ = 0;        // while stepped
    double wallOffset_ = 0;  // while running
    std::unique_ptr<Calendar> calendar_;
};

}  // namespace stage
