#pragma once

#include <optional>

#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

// How a battle has ended. `…Curr` is what the player had before it, `get…` what it brought.
struct FightResultData {
    // What grows with the player's level.
    struct Limits {
        std::int32_t energy = 0;
        std::int32_t commanding = 0;
        std::int32_t cards = 0;
        std::int32_t friends = 0;
    };

    bool isWin = false;
    std::int32_t rank = 0;  // stars
    std::string battleName;

    std::int32_t levleCurr = -1;
    std::int32_t lvupLevel = -1;  // levels gained
    Limits before, after;         // 0 without a level-up
    double expCurr = -1;          // filled fractions of the level's bar
    double expTarget = -1;
    std::int32_t getExp = -1;
    std::int32_t moneyCurr = -1;
    std::int32_t getMoney = -1;
    std::int32_t loyaltyCurr = 0;
    std::int32_t getLoyalty = 0;
    std::vector<ShareCardData> getCardList;  // the drops

    // The reinforcement, and who lent it.
    std::optional<HeroUiData> friendHero;
    std::string friendName;
    std::int32_t friendType = 0;
};

}  // namespace talvek
