#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The temple, whose floors are fought through with a team of their own.
class TempleBloodModule : public Module {
  public:
    static TempleBloodModule& instance();

    void initRequest();  // asks for the temple's state, and shows it
    // The common team panel with the chosen reinforcement: confirming fights, back leads to the temple.
    void showTeamPanel(const std::string& reinforcementHeroId);
};

}  // namespace talvek
