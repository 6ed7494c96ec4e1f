#pragma once

#include "talvek/artofwar/user_art_of_war_book.h"

namespace talvek {

class EquipGroup;
class Hero;
class User;
struct SUserInfo;

// Somebody's heroes as they go into a fight, with all that makes them stronger there. The lists are by slot;
// they may be short, and hold null for an empty one. `HeroAttributes` adds it up for one hero.
struct Lineup {
    static Lineup of(const User& user);       // shares the player's cards
    static Lineup of(const SUserInfo& info);  // makes cards of its own

    std::int32_t slotOf(std::string_view heroId) const;  // -1 for a hero outside the lineup
    std::int32_t fightingNumber() const;

    std::vector<std::shared_ptr<Hero>> heroes;
    std::vector<std::shared_ptr<EquipGroup>> equips;
    LineupBooks books;
    std::int32_t rank = -1;              // the official rank
    std::int32_t highestFormation = -1;  // of those that are open
};

}  // namespace talvek
