#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

struct SHeroInfo;

// The temple, whose floors are fought through with a team of their own.
class TempleBloodModule : public Module {
  public:
    static TempleBloodModule& instance();

    void showTemplePanel();
    void sendTempleTacticalRequest(const std::vector<std::string>& heroIds);
    // The server's record of the hero in that slot of `User::tHeroSlots`; null when none was sent.
    std::shared_ptr<SHeroInfo> readTeamRecord(int slot) const;
    void initRequest();  // asks for the temple's state, and shows it
    // The common team panel with the chosen reinforcement: confirming fights, back leads to the temple.
    void showTeamPanel(const std::string& reinforcementHeroId);
};

}  // namespace talvek
