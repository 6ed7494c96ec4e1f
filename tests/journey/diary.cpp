/*
 * Prints the events of a scripted run as they happen and gathers the figures for its summary.
 * Every time stamp comes from now, which joins the day, the corrected clock, the player's level
 * and the number of fights. noteFirst fills the list that first searches and longestLull walks
 * through, and fights and watching times are tallied by kind for the end.
 */
#include "tests/journey/diary.h"

#include <algorithm>
#include <cstdio>
#include <numeric>

#include "stage/clock.h"
#include "stage/world.h"
#include "talvek/core/util/look_up.h"
#include "talvek/user/user.h"

namespace journey {

void Diary::note(const std::string& what) const {
    const auto& user = talvek::User::instance();
    std::printf("day %2d %5.0f min  level %2d  power %6d  %s\n", day_, now().minutes, user.level,
                user.readFightingNumber(), what.c_str());
    // Flushed at once, so that the line is out even if the run breaks off right after it.
    std::fflush(stdout);
}

void Diary::noteFirst(const std::string& what) {
    if (first(what)) return;
    firsts_.emplace_back(what, now());
    note("new: " + what);
}

void Diary::countFight(const std::string& kind, bool isWon) {
    ++fights_;
    // The index creates an empty tally for a new kind, so the first fight counts from 0.
    ++(isWon ? tallies_[kind].won : tallies_[kind].lost);
}

Diary::Moment Diary::now() const {
    // Clock and correction are both in milliseconds: 90,000 of them make 1.5 minutes.
    const double played = stage::World::current().get<stage::Clock>().milliseconds() + correction_;
    return {day_, played / 60'000, talvek::User::instance().level, fights_};
}

std::optional<Diary::Moment> Diary::first(const std::string& what) const {
    const auto found = std::ranges::find(firsts_, what, [](const auto& entry) { return entry.first; });
    return found == firsts_.end() ? std::nullopt : std::optional(found->second);
}

Diary::Tally Diary::tally(const std::string& kind) const {
    return talvek::lookUp(tallies_, kind);
}

double Diary::longestFight(const std::string& kind) const {
    const auto seconds = talvek::lookUp(watched_, kind);
    // The maximum of an empty list isn't defined, hence the 0.
    return seconds.empty() ? 0 : std::ranges::max(seconds);
}

// With entries at 2, 5 and 30 minutes, a limit of 60 and 70 minutes played, the gaps are 3, 25
// and, up to the limit, 30, so the answer is 30.
double Diary::longestLull(double within) const {
    const double end = std::min(within, now().minutes);
    double longest = 0, last = firsts_.empty() ? 0 : firsts_.front().second.minutes;
    for (const auto& [what, moment] : firsts_) {
        // If the very first entry lies beyond the end, the result is 0.
        if (moment.minutes > end) break;
        longest = std::max(longest, moment.minutes - last);
        last = moment.minutes;
    }
    return std::max(longest, end - last);
}

void Diary::printSummary() const {
    note("the end, after " + std::to_string(fights_) + " fights");
    for (const auto& [kind, tally] : tallies_)
        std::printf("    %-16s %4d won %4d lost\n", kind.c_str(), tally.won, tally.lost);
    for (const auto& [kind, seconds] : watched_) {
        // The division below can't be by 0, since a kind enters this map together with its first
        // value.
        const double sum = std::accumulate(seconds.begin(), seconds.end(), 0.0);
        std::printf("    %-16s %4.0f seconds to watch, %.0f at most (%zu times)\n", kind.c_str(),
                    sum / double(seconds.size()), longestFight(kind), seconds.size());
    }
    std::printf("    at most %.1f minutes without anything new in the first hour\n", longestLull(60));
}

}  // namespace journey
