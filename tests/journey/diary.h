#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace journey {

// What the scripted player has lived through. Each entry is printed at once, with the day, the minutes played
// so far, and his level and fighting power.
class Diary {
  public:
    struct Moment {
        int day = 0;
        double minutes = 0;
        int level = 0, fights = 0;
    };
    struct Tally {
        int won = 0, lost = 0;
    };

    void note(const std::string& what) const;
    // Something new: the first use of a feature, a stage that is cleared. Only the first time is noted.
    void noteFirst(const std::string& what);
    void countFight(const std::string& kind, bool isWon);
    // How long he has watched a fight of that kind, at normal speed.
    void countWatching(const std::string& kind, double seconds) {
        if (seconds > 3) watched_[kind].push_back(seconds);  // otherwise he has skipped it
    }
    // Play time is the game's clock, corrected by these: more for thinking, less for time away.
    void correctPlayTime(double milliseconds) { correction_ += milliseconds; }
    void beginDay() { ++day_; }

    Moment now() const;
    std::optional<Moment> first(const std::string& what) const;
    Tally tally(const std::string& kind) const;
    double longestFight(const std::string& kind) const;
    // The most minutes without anything new after the first entry, within so many minutes from the start.
    double longestLull(double within) const;
    void printSummary() const;

  private:
    int day_ = 1, fights_ = 0;
    double correction_ = 0;
    std::vector<std::pair<std::string, Moment>> firsts_;  // in their order
    std::map<std::string, Tally> tallies_;
    std::map<std::string, std::vector<double>> watched_;
};

}  // namespace journey
