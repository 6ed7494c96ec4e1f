#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "talvek/ui/hero/hero_lvup_data.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

class Hero;

// The arithmetic of swallowing, for one hero of the player: which cards it may swallow, and what they would
// cost and bring. It changes nothing; the server has the last word.
class HeroLevelUp {
  public:
    explicit HeroLevelUp(const Hero& hero);

    bool isAtMaximum() const { return levelSteps_.empty(); }
    std::int32_t expToMaximum() const;  // 0 or less when nothing more is needed
    std::int32_t cost(std::size_t cards) const;
    HeroLvupData preview(std::size_t cards, std::int64_t exp) const;

    // All cards outside the formations, the least precious first.
    std::vector<HeroUiData> candidates() const;
    // Picks the smallest of the cards that are made to be swallowed, until the slots are full or the maximum
    // level is reached. Empty when the player has no such card.
    std::optional<std::vector<HeroUiData>> automaticPick() const;

  private:
    const Hero& hero_;
    std::vector<std::int32_t> levelSteps_;  // the experience of each level that is still to come
};

}  // namespace talvek
