#pragma once

#include <string>

namespace talvek {

// What a boss says when he enters.
struct FightBossWords {
    std::string bossDataId;
    std::string bossWords;
};

}  // namespace talvek
