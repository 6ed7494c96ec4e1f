#pragma once

#include <string>
#include <string_view>

#include "talvek/core/system/notice.h"

namespace talvek {

class Hero;

// What the screens, the bonus centre and the analytics are told of the player. `User` knows none of them.
struct UserNotices {
    // With any login, also after a lost connection. `User` is as the server has him.
    Notice<> loggedIn;

    Notice<> topBarChanged;       // ask `readUiMainTopData`
    Notice<> lineupPowerChanged;  // combat power or commanding points
    Notice<std::int32_t> levelReached;
    // A feature that opens at the level just reached, by its key in GuideManager's table of levels, or one of
    // the keys below.
    Notice<std::string_view> featureOpened;
    static constexpr std::string_view HERO_SKILL =
        "HERO_SKILL";  // war books or leader skills, whichever is first

    Notice<const Hero&> heroGained;
    Notice<const std::string&, std::int32_t, double> cashSpent;  // for what, how many of it, at which price
    Notice<std::int32_t> cashGiven;                              // and not bought
};

}  // namespace talvek
