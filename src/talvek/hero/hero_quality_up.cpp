/*
 * Judges whether a hero can evolve, and shows the card it would become with the cost. The rule
 * found by evolutionRule opens every step, and null ends it. Data also flows back from here into
 * Hero: canQualityUp asks status, which in turn asks the hero's own checkQualityUpMaterials. Money
 * stays out of status and is added by canBeSent and by the preview.
 */
#include "talvek/hero/hero_quality_up.h"

#include <algorithm>

#include "talvek/hero/hero_step_cost.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

using Status = HeroDevelopUiData::Status;

// Null for a hero without a next card.
std::shared_ptr<const HeroQualityUpData> evolutionRule(const Hero& hero) {
    const auto design = hero.readDesignData();
    const auto rule = design ? design->qualityUpData : nullptr;
    return rule && HeroManager::instance().readHeroData(rule->newCardID) ? rule : nullptr;
}

}  // namespace

// Materials are judged last, so MATERIAL_NOT_ENOUGH also tells that there is a next card and that
// level and stars suffice.
Status HeroQualityUp::status(const Hero& hero) {
    const auto rule = evolutionRule(hero);
    if (!rule) return Status::NEXT_NOT_EXIST;
    if (hero.lvCurr < rule->lvRequirement) return Status::LEVEL_NOT_ENOUGH;
    if (hero.strengthenLv < rule->strengthenLvRequirement) return Status::STRENGTHEN_NOT_ENOUGH;
    return hero.checkQualityUpMaterials() ? Status::OK : Status::MATERIAL_NOT_ENOUGH;
}

bool HeroQualityUp::canBeSent(const Hero& hero) {
    const Status now = status(hero);
    // Both accepted statuses imply a rule, and && tests them first, so evolutionRule can be
    // dereferenced without a check.
    return (now == Status::OK || now == Status::MATERIAL_NOT_ENOUGH) &&
           User::instance().money() >= evolutionRule(hero)->moneyRequirement;
}

std::optional<Hero> HeroQualityUp::predict(const Hero& hero) {
    const auto rule = evolutionRule(hero);
    if (!rule) return std::nullopt;
    Hero after = withLevelsLost(hero, rule->lvPunishment);
    after.dataId = rule->newCardID;
    after.rebuildAttribute();
    return after;
}

std::optional<QualityUpInfoUiData> HeroQualityUp::preview(const Hero& hero) {
    const auto rule = evolutionRule(hero);
    if (!rule) return std::nullopt;
    QualityUpInfoUiData data;
    // addCost reads the status of heroBefore, so this has to be set before the call.
    data.heroBefore = hero.readHeroQualityUpUiData();
    data.heroAfter = predict(hero)->readHeroQualityUpUiData();
    data.heroAfter->highStrengthenIsOpen = false;
    addCost(data, hero, rule->moneyRequirement, HeroMaterialLine::ofQualityUp(*rule));
    return data;
}

std::vector<std::shared_ptr<Hero>> HeroQualityUp::getOverStrenghLevelHeros(const Hero& hero) {
    constexpr std::int32_t preciousQuality = 4;
    const auto rule = evolutionRule(hero);
    if (!rule) return {};
    return lossesAmong(
        HeroMaterialLine::ofQualityUp(*rule), hero, [](const HeroMaterialLine& line, const Hero& copy) {
            const auto design = copy.readDesignData();
            // A copy with guards is listed at any quality. Without guards, quality 3 is never
            // listed, and quality 4 only with more stars than the line's least.
            return copy.readGuardAmount() > 0 ||
                   (design && design->qualityInit >= preciousQuality && copy.strengthenLv > line.leastStars);
        });
}

// ---------------------------------------------------------------- what a hero says of itself

bool Hero::canQualityUp() const {
    return HeroQualityUp::status(*this) == Status::OK;
}

bool Hero::checkQualityUpMaterials() const {
    const auto design = readDesignData();
    // Without this a missing rule would be dereferenced. A rule with no lines at all counts as
    // met, since all_of is true for an empty list.
    if (!design || !design->qualityUpData) return false;
    const auto lines = HeroMaterialLine::ofQualityUp(*design->qualityUpData);
    return std::ranges::all_of(lines, [this](const HeroMaterialLine& line) {
        // Lines that are neither items nor hero cards pass, because hasCopies is true for them.
        return line.isItem() ? User::instance().heroMaterials.checkMaterial(line.id, line.amount)
                             : hasCopies(line, *this);
    });
}

int32_t Hero::readQualityUpAmount() const {
    const auto offers = [this](const auto& guard) {
        // A guard counts only while its quality is below that of its hero. Empty guard places are
        // skipped.
        return guard && guard->quality() < quality() && guard->canQualityUp();
    };
    // The bool adds 0 or 1: a hero that can evolve, with two guards that count, gives 3.
    return canQualityUp() + static_cast<int32_t>(std::ranges::count_if(guards, offers));
}

}  // namespace talvek
