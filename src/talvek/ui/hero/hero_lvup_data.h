#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "talvek/core/display/display_event.h"

namespace talvek {

// What the chosen cards would make of a hero, and what it would cost.
struct HeroLvupData {
    std::int32_t lvupLevel = 0;
    std::int32_t lvupHp = 0;
    std::int32_t lvupAttackValue = 0;
    std::int32_t needMoney = 0;
    std::int32_t haveMoney = 0;
    std::int32_t maxLevelNeedExp = 0;  // below 0 when the cards give more than the hero can take
};

// The player has chosen a hero to level up, or cards for that hero to swallow.
struct HeroSelectCardEvent : DisplayEvent {
    explicit HeroSelectCardEvent(std::string name = {}, std::string heroId = {})
        : DisplayEvent(std::move(name)), heroId(std::move(heroId)) {}

    std::string heroId;
    std::vector<std::string> swallowList;
    std::int64_t lvupExp = 0;  // of all those cards
};

}  // namespace talvek
