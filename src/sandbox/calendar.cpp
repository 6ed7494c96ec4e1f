#include "sandbox/calendar.h"

#include <chrono>
#include <cmath>
#include <cstdio>

#include "sandbox/server_clock.h"
#include "stage/files.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/gameevent/game_event_data.h"
#include "talvek/inpour/inpour_data.h"

namespace sandbox {

using namespace talvek;

namespace {

constexpr int daysOfARound = 28;

// Whole days are counted, not milliseconds, so that summer time shifts nothing.
int roundsBetween(const ServerClock& clock, double from, double to) {
    return int(std::floor(double(clock.dayOf(to) - clock.dayOf(from)) / daysOfARound));
}

// The text begins with a date; the time of day behind it stays.
void moveByRounds(std::string& text, int rounds) {
    namespace chrono = std::chrono;
    int year = 0, month = 0, day = 0, length = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d%n", &year, &month, &day, &length) != 3) return;
    const chrono::year_month_day moved =
        chrono::sys_days(chrono::year(year) / month / day) + chrono::days(rounds * daysOfARound);
    // Without leading zeros, as the client writes the date of an end beside it.
    const std::string date = std::to_string(int(moved.year())) + "-" +
                             std::to_string(unsigned(moved.month())) + "-" +
                             std::to_string(unsigned(moved.day()));
    text.replace(0, std::size_t(length), date);
}

// Each event goes to the first round in which it hasn't ended. True when one has moved.
bool moveToPresentRound(GameEventManager& manager, const ServerClock& clock) {
    bool hasMoved = false;
    for (const auto& [id, event] : manager.mapDesignData) {
        if (!event || std::isnan(event->readEndTimeNumber())) continue;
        const int rounds = roundsBetween(clock, event->readEndTimeNumber(), gameEventTime()) + 1;
        moveByRounds(event->beginTime, rounds);
        moveByRounds(event->endTime, rounds);
        hasMoved |= rounds != 0;
    }
    return hasMoved;
}

// Each activity goes to the last round in which it has begun.
bool moveToPresentRound(InpourManager& manager, const ServerClock& clock) {
    bool hasMoved = false;
    for (const auto* activities : {&manager.inpourActivity, &manager.consumeActivity}) {
        for (const auto& [id, activity] : *activities) {
            if (!activity || std::isnan(activity->parseTime())) continue;
            const int rounds = roundsBetween(clock, activity->parseTime(), clock.now());
            moveByRounds(activity->startDate, rounds);
            hasMoved |= rounds != 0;
        }
    }
    return hasMoved;
}

// The file is read anew, since a build may have replaced it, or be writing it just now. True when it has
// other dates now.
template <class Manager>
bool moveInFile(const ServerClock& clock, stage::Files& game, const std::string& path) {
    const auto file = game.read(path);
    if (!file) return false;
    try {
        const auto manager = AMFSerializer::deserialize(*file).record<Manager>();
        return manager && moveToPresentRound(*manager, clock) &&
               game.write(path, AMFSerializer::serialize(*manager)) == stage::FileStatus::done;
    } catch (const AmfError&) {
        return false;  // whoever loads the design data reports a file that stays damaged
    }
}

}  // namespace

void moveCalendar(const ServerClock& clock) {
    moveToPresentRound(GameEventManager::instance(), clock);
    moveToPresentRound(InpourManager::instance(), clock);
}

bool moveInstalledCalendar(const ServerClock& clock, stage::Files& game) {
    moveInFile<GameEventManager>(clock, game, "data_bin/GameEventManager");
    return moveInFile<InpourManager>(clock, game, "data_bin/InpourManager");
}

double gameEventTime() {
    return stage::World::current().get<stage::Clock>().wallTime();
}

}  // namespace sandbox
