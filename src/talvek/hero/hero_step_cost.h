#pragma once

#include <functional>

#include "talvek/hero/hero.h"
#include "talvek/hero/hero_material.h"
#include "talvek/ui/hero/hero_develop_data.h"

// What evolutions (HeroQualityUp) and stars (HeroStrengthen) have in common: levels lost, and cards, items
// and money used up. The server chooses the cards by the same rules, those of HeroMaterialLine.
namespace talvek {

// The player's cards that could serve for a line of the hero's next step, in the order in which they go.
std::vector<std::shared_ptr<Hero>> copiesToUseUp(const HeroMaterialLine& line, const Hero& hero);
// Whether there are as many as the line asks for. True for a line of items.
bool hasCopies(const HeroMaterialLine& line, const Hero& hero);
// Those of the cards that will go which the player would be sorry to lose.
using IsLoss = std::function<bool(const HeroMaterialLine& line, const Hero& copy)>;
std::vector<std::shared_ptr<Hero>> lossesAmong(const std::vector<HeroMaterialLine>& lines, const Hero& hero,
                                               const IsLoss& isLoss);

// Adds the cost to a preview whose `heroBefore` is set, and says whether the step can be confirmed.
void addCost(DevelopInfoUiData& preview, const Hero& hero, std::int32_t money,
             const std::vector<HeroMaterialLine>& lines);

// The hero as it begins its next step: some levels lower, without experience.
Hero withLevelsLost(Hero hero, std::int32_t levels);

// Whether a formation would take too many commanding points if the hero, or a guard in it, became `after`.
bool exceedsCommanding(const Hero& hero, const Hero& after);

}  // namespace talvek
