#pragma once

#include <map>
#include <string>
#include <vector>

#include "sandbox/dice.h"
#include "stage/stage.h"

namespace tests {

// Something that a finger can reach now, and that listens to fingers.
struct TapTarget {
    std::string path;  // the names from its panel down; the same whenever that thing is met again
    stage::Point position;
    bool takesText = false;
};

std::vector<TapTarget> findTapTargets(stage::Stage& stage, sandbox::Dice& dice);

// Chooses what the random tapper taps. It favours what was seldom tapped, and what has led to such things
// before; by chance alone a page five taps deep would hardly ever be seen.
class Curiosity {
  public:
    // Of targets that aren't empty. Those that are new since the last choice count as what it has led to.
    const TapTarget& choose(const std::vector<TapTarget>& targets, sandbox::Dice& dice);
    // What comes next is not the result of the last choice.
    void loseTrack() { chosen_ = nullptr; }

  private:
    struct Known {
        int taps = 0;
        int lastSeen = -1;  // the number of that choice
        double appeal = 1;
        std::vector<const Known*> leadsTo;
    };

    std::map<std::string, Known> known_;  // by path
    Known* chosen_ = nullptr;
    int choices_ = 0;
};

}  // namespace tests
