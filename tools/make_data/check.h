#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

namespace make_data {

// What is wrong with the installation folder of a game, a line each: files that are missing, and names in the
// design data or in the practice server's players that lead nowhere, and books of theirs whose experience
// doesn't fit their level.
std::vector<std::string> check(const std::filesystem::path& game);

// The folders of skill effects that design data names.
struct EffectsInUse {
    std::set<std::string> cast;     // from card to card: they move both cards
    std::set<std::string> lasting;  // on a card, for as long as a state lasts
};

// The motions, maps and pictures that a battle would look for in vain, at either frame rate.
std::set<std::string> missingBattleFiles(const std::filesystem::path& game, const EffectsInUse& effects);

}  // namespace make_data
