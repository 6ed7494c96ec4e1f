#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace make_data {

// What is wrong with the installation folder of a game, a line each: files that are missing, and names in the
// design data or in the practice server's players that lead nowhere.
std::vector<std::string> check(const std::filesystem::path& game);

}  // namespace make_data
