#pragma once

#include <optional>

#include "talvek/hero/hero.h"
#include "talvek/hero/hero_material.h"
#include "talvek/ui/hero/hero_develop_data.h"

// What evolving or strengthening would make of one of the player's heroes or bodyguards, and what it would
// take. The server decides, and chooses the cards that are used up; this is what the client shows and checks
// first.
namespace talvek {

struct HeroQualityUp {
    // All are empty for a hero without a next card.
    static std::optional<Hero> predict(const Hero& hero);
    static std::optional<QualityUpInfoUiData> preview(const Hero& hero);
    // Why the server would refuse, materials aside; empty when it wouldn't.
    static std::string obstacle(const Hero& hero);
    // The cards to be used up that have guards, or are precious and have more stars than they need.
    static std::vector<std::shared_ptr<Hero>> getOverStrenghLevelHeros(const Hero& hero);
};

struct HeroStrengthen {
    // Both are empty for a hero without a rule for its next star.
    static std::optional<Hero> predict(const Hero& hero);
    static std::optional<StrengthenInfoUiData> preview(const Hero& hero);
    // Why the server would refuse; empty when it wouldn't.
    static std::string obstacle(const Hero& hero);
    // The cards to be used up that have guards, who would go with them.
    static std::vector<std::shared_ptr<Hero>> guardedMaterials(const Hero& hero);
    // Beyond the last star. At the highest level it has no hero after.
    static StrengthenInfoUiData highPreview(const Hero& hero);
};

// The player's cards that could serve for a line of the hero's next step, in the order in which they go.
std::vector<std::shared_ptr<Hero>> copiesToUseUp(const HeroMaterialLine& line, const Hero& hero);

// Whether a formation would take too many commanding points if the hero, or a guard in it, became `after`.
bool exceedsCommanding(const Hero& hero, const Hero& after);

}  // namespace talvek
