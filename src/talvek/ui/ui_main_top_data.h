#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// What the bar at the top of the screen shows of the player.
struct UIMainTopData {
    std::string nickname;
    std::string rank;  // the title of the official rank
    std::int32_t energy = 0;
    std::int32_t energyMax = 0;
    std::int32_t energyRecTime = 0;  // seconds to the next point; not shown while there is enough
    std::int32_t level = 0;
    std::int32_t experience = 0;
    std::int32_t experienceMax = 0;
    std::int32_t money = 0;
    std::int32_t cash = 0;
    std::int32_t loyalty = 0;
    std::int32_t kingdom = 2;

    bool operator==(const UIMainTopData&) const = default;
};

}  // namespace talvek
