#pragma once

#include <optional>

#include "talvek/hero/hero.h"
#include "talvek/ui/hero/hero_develop_data.h"

namespace talvek {

// Evolution: a hero or a bodyguard of the player becomes the next card of its line. These are the rules that
// the client shows and checks first; the server decides.
struct HeroQualityUp {
    // Whether the hero may evolve now, or the first thing that it lacks. Money plays no part.
    static HeroDevelopUiData::Status status(const Hero& hero);
    // Whether the request may be sent: the server judges the materials, which the page has shown.
    static bool canBeSent(const Hero& hero);
    // Both are empty for a hero without a next card.
    static std::optional<Hero> predict(const Hero& hero);
    static std::optional<QualityUpInfoUiData> preview(const Hero& hero);
    // The cards to be used up that have guards, or are precious and have more stars than they need.
    static std::vector<std::shared_ptr<Hero>> getOverStrenghLevelHeros(const Hero& hero);
};

}  // namespace talvek
