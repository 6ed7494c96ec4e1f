#pragma once

#include <optional>

#include "talvek/hero/hero.h"
#include "talvek/ui/hero/hero_develop_data.h"

namespace talvek {

// Stars: a hero or a bodyguard of the player gains one, and levels beyond the last. These are the rules that
// the client shows and checks first; the server decides.
struct HeroStrengthen {
    // Whether the hero may gain a star now, or the first thing that it lacks. Money plays no part.
    static HeroDevelopUiData::Status status(const Hero& hero);
    // Whether the request may be sent: money counts too.
    static bool canBeSent(const Hero& hero);
    // Both are empty for a hero without a rule for its next star.
    static std::optional<Hero> predict(const Hero& hero);
    static std::optional<StrengthenInfoUiData> preview(const Hero& hero);
    // The cards to be used up that have guards, who would go with them.
    static std::vector<std::shared_ptr<Hero>> guardedMaterials(const Hero& hero);
    // Beyond the last star. At the highest level it has no hero after.
    static StrengthenInfoUiData highPreview(const Hero& hero);
};

}  // namespace talvek
