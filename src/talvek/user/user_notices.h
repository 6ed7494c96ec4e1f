#pragma once

#include <string>
#include <string_view>

#include "talvek/core/system/notice.h"

namespace talvek {

class Hero;

// What the screens, the bonus centre and the analytics are told of the player. `User` knows none of them.
struct UserNotices {
    Notice<> topBarChanged;       // ask `readUiMainTopData`
    Notice<> lineupPowerChanged;  // combat power or commanding points
    Notice<> rewardsChanged;      // what waits in the bonus centre; it counts them
    Notice<std::int32_t> levelReached;
    // A feature that opens at the level just reached, by its key in GuideManager's table of levels, or one of
    // the keys below.
    Notice<std::string_view> featureOpened;
    static constexpr std::string_view HERO_SKILL = "HERO_SKILL";  // the first of war books and leader skills

    Notice<const Hero&> heroGained;
    Notice<const std::string&, std::int32_t, double> cashSpent;  // for what, how many of it, at which price
    Notice<std::int32_t> cashGiven;                              // gold that wasn't bought

    // The server has let the player in: for the first time, after a lost connection, or again from the cover.
    // `User` is up to date. Whoever keeps something for only as long as a connection lasts, or shows what may
    // have changed meanwhile, listens. Only these need a turn of their own.
    Notice<> loggedIn;
    enum LoggedInTurn {
        KEPT_ANSWERS = -1,  // kept answers are forgotten before anybody shows them again
        ANY_TURN,
        LAST_BLOOD,
        LOTTERY,
        BONUSES,
        RANDOM_SHOP,
        STORE,
        FRAGMENTS,
        FIGHT_RANKING,
        ARENA,
        BATTLE,
        SCREENS,  // what they show of the player is drawn anew
        LOST_ANSWERS,
    };
    // Told once after such a login, if the answer to a request was lost with the line: the server may have
    // done what was asked. An open page shows what is so now, as if it were opened anew. After any other
    // login the player stays where he is, with all that he has chosen.
    Notice<> answerLost;
};

}  // namespace talvek
