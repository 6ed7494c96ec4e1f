#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "talvek/core/record.h"

namespace talvek {

// Records as people write them: design data, settings, the players of a practice server. Members that are
// left out keep their defaults, and those with defaults are left out. Where an object may be of several
// classes, its member "class" holds the alias.
//
//     {"id": "wolf", "level": 3, "prize": {"class": "talvek.monster.RewardData", "amountMax": 5}}

// Every value that fits is read. What doesn't is told, such as "heroes.wolf.lvel: there is no such member".
std::vector<std::string> readJson(std::string_view json, Record& record);

std::string writeJson(const Record& record);

}  // namespace talvek
