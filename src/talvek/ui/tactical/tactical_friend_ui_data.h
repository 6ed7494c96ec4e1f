#pragma once

#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

// A hero that another player offers for one battle.
struct TacticalFriendUiData : Record {
    // The player who lends the hero.
    std::string id;
    std::string name;
    std::int32_t levelCurr = -1;
    std::int32_t getLoyalty = 0;  // for a won battle
    std::int32_t type = 0;        // a reinforcement type of Constant
    HeroUiData heroCard;
};

}  // namespace talvek
