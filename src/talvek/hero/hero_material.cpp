/*
 * Turns the material lists of evolutions and stars into one common form, dropping entries that ask
 * for nothing. The two differ in how they limit the stars of hero cards.
 */
#include "talvek/hero/hero_material.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"

namespace talvek {

namespace {

enum class Stars { atLeast, exactly };

// For a herosStrengthenLv of 2, atLeast gives the range 2 to INT32_MAX and exactly gives 2 to 2.
template <class Line>
std::vector<HeroMaterialLine> materialLines(const std::vector<std::shared_ptr<Line>>& all, Stars stars) {
    std::vector<HeroMaterialLine> lines;
    for (const auto& line : all) {
        // A null entry, an amount of 0 or less, or an empty id counts as no material.
        if (!line || line->materialAmount <= 0 || line->materialId.empty()) continue;
        lines.push_back({line->materialType, line->materialId, line->materialAmount, line->herosStrengthenLv,
                         stars == Stars::exactly ? line->herosStrengthenLv : INT32_MAX});
    }
    return lines;
}

}  // namespace

std::vector<HeroMaterialLine> HeroMaterialLine::ofQualityUp(const HeroQualityUpData& rule) {
    return materialLines(rule.resList, Stars::atLeast);
}

std::vector<HeroMaterialLine> HeroMaterialLine::ofStar(const HeroData& design, std::int32_t star) {
    return materialLines(lookUp(design.strengthenMaterials, star), Stars::exactly);
}

bool HeroMaterialLine::isItem() const {
    return type == Constant::CARD_TYPE_ITEM_HERO_MATERIALS;
}

bool HeroMaterialLine::isHeroCard() const {
    return type == Constant::CARD_TYPE_HERO;
}

}  // namespace talvek
