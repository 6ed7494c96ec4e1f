/*
 * Finds the next minute at which a cron-like schedule fires. Each text field is parsed into either
 * "any" or a list of permitted values, and a calendar time is then pushed forward from the minute
 * after the given one until all of them fit. Every push goes through the clock of the current
 * world, which turns overflowing fields into a real date before the checks start again from the
 * year.
 */
#include "talvek/activity/time_range.h"

#include <charconv>

#include "stage/clock.h"
#include "stage/world.h"

namespace talvek {
namespace {

// The values that a field lists, in its order; empty for any.
struct Field {
    std::vector<int> values;
    bool isAny = false;

    // Takes the first match in the order written, not the smallest, so lists have to ascend: with
    // "1,15", day 2 gives 15 and day 16 gives nothing. Nothing tells the caller to carry into the
    // next larger field.
    std::optional<int> firstFrom(int least) const {
        if (isAny) return least;
        const auto found = std::ranges::find_if(values, [&](int value) { return value >= least; });
        return found == values.end() ? std::nullopt : std::optional(*found);
    }
};

// Text without a leading number reads as 0, and whatever follows the digits is ignored. from_chars
// doesn't skip spaces itself, hence the loop.
int number(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    int value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

// Values outside of `first` to `last` don't exist. A step runs up to the last one.
Field parse(const std::string& text, int first, int last) {
    Field field;
    if (text.empty() || text == "*") {
        field.isAny = true;
    } else if (const auto slash = text.find('/'); slash != std::string::npos && slash > 0) {
        const int step = number(std::string_view(text).substr(slash + 1));
        for (int value = number(text.substr(0, slash)); value <= last; value += step) {
            if (value >= first) field.values.push_back(value);
            // A step of zero or less would never get past `last`; only the start counts then.
            if (step <= 0) break;
        }
    } else {
        for (std::size_t begin = 0; begin <= text.size();) {
            const std::size_t comma = std::min(text.find(',', begin), text.size());
            const int value = number(std::string_view(text).substr(begin, comma - begin));
            if (value >= first && value <= last) field.values.push_back(value);
            begin = comma + 1;
        }
    }
    return field;
}

}  // namespace

std::optional<double> TimeRange::readNextFireTime(double begin) const {
    const auto& clock = stage::World::current().get<stage::Clock>();
    const Field minutes = parse(minute, 0, 59), hours = parse(hour, 0, 23), days = parse(day, 1, 31),
                weeks = parse(week, 0, 7), months = parse(month, 1, 12);
    Field years = parse(year, 1970, 9999);
    if (year.find('/') != std::string::npos && years.values.size() > 2) years.values.resize(2);
    for (const Field* field :
         std::initializer_list<const Field*>{&minutes, &hours, &days, &weeks, &months, &years}) {
        // A field such as day "40" keeps no value and can never fit, so there is nothing to search
        // for.
        if (!field->isAny && field->values.empty()) return std::nullopt;
    }

    stage::CalendarTime time = clock.calendar(begin);
    time.second = time.millisecond = 0;
    // Makes the result strictly later: 10:15:00 and 10:15:40 both start the search at 10:16.
    ++time.minute;
    // Ends the search for dates that never come, such as day 30 of month 2.
    const int lastYear = time.year + 5;

    // Each pass mends the first field that doesn't fit and begins anew, with all smaller fields at their
    // least. Fields beyond their range roll over.
    for (;;) {
        const double candidate = clock.wallTime(time);
        time = clock.calendar(candidate);
        if (time.year > lastYear) return std::nullopt;

        if (const auto next = years.firstFrom(time.year); !next) {
            return std::nullopt;
        } else if (*next != time.year) {
            time = {.year = *next};
            continue;
        }
        if (const auto next = months.firstFrom(time.month); !next) {
            time = {.year = time.year + 1};
            continue;
        } else if (*next != time.month) {
            time = {.year = time.year, .month = *next};
            continue;
        }
        if (weeks.isAny) {
            if (const auto next = days.firstFrom(time.day); !next) {
                time = {.year = time.year, .month = time.month + 1};
                continue;
            } else if (*next != time.day) {
                time = {.year = time.year, .month = time.month, .day = *next};
                continue;
            }
        } else {
            int wait = 7;  // Sunday may be written as 0 or 7
            // On a Friday (5), "1,3" gives waits of 3 and 5 days, so 3 is taken. Adding 7 keeps
            // the remainder from going negative.
            for (const int value : weeks.values) wait = std::min(wait, (value % 7 - time.dayOfWeek + 7) % 7);
            if (wait > 0) {
                time = {.year = time.year, .month = time.month, .day = time.day + wait};
                continue;
            }
        }
        if (const auto next = hours.firstFrom(time.hour); !next) {
            time = {.year = time.year, .month = time.month, .day = time.day + 1};
            continue;
        } else if (*next != time.hour) {
            time.hour = *next;
            // Without this, going from 10:40 to hour 12 would miss the starts between 12:00 and
            // 12:39.
            time.minute = 0;
            continue;
        }
        if (const auto next = minutes.firstFrom(time.minute); !next) {
            ++time.hour;
            time.minute = 0;
            continue;
        } else if (*next != time.minute) {
            time.minute = *next;
            continue;
        }
        return candidate;
    }
}

}  // namespace talvek
