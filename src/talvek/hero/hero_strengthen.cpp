/*
 * Works out whether a hero can gain its next star or a level beyond the last one, what the step
 * costs and what the hero looks like afterwards. The rule for a star is found under the design's
 * strategy at strengthenLv + 1, and status, predict and preview start from that lookup. canBeSent
 * adds money and a check of the design data to status, and preview joins the cost to a predicted
 * copy. Levels beyond the last star go through highPreview and the high checks at the end.
 * Predictions are made on copies, so the player's hero stays as it is.
 */
#include "talvek/hero/hero_strengthen.h"

#include <algorithm>
#include <set>

#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_step_cost.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

using Status = HeroDevelopUiData::Status;

// Null for a hero without a rule for its next star.
std::shared_ptr<const HeroStrengthenStrategy> nextStarRule(const Hero& hero) {
    const auto design = hero.readDesignData();
    if (!design) return nullptr;
    return HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId,
                                                          hero.strengthenLv + 1);
}

std::vector<HeroMaterialLine> nextStarMaterials(const Hero& hero) {
    const auto design = hero.readDesignData();
    if (!design) return {};
    return HeroMaterialLine::ofStar(*design, hero.strengthenLv + 1);
}

// A fault of the design data, which nobody can say the price of.
bool namesAnItemTwice(const Hero& hero) {
    std::set<std::string> items;
    for (const HeroMaterialLine& line : nextStarMaterials(hero)) {
        // insert(...).second is false when the id is already in the set, so the first line of an
        // item passes and the second one is reported. Lines that aren't items are skipped and may
        // repeat.
        if (!line.isItem() || items.insert(line.id).second) continue;
        Utility::error(hero, "Star " + std::to_string(hero.strengthenLv + 1) + " of " +
                                 hero.readDesignData()->strengthenStrategyId + " names " + line.id +
                                 " twice");
        return true;
    }
    return false;
}

// Only the first two costs beside the money have a slot, and only they are checked.
void addHighCost(StrengthenInfoUiData& data, const HeroStrengthenLevelData& level) {
    constexpr std::size_t mostShown = 2;
    for (const auto& line : level.consumeItem) {
        if (!line) continue;
        // Money is taken out before the slots are counted, so it never uses up one of the two.
        if (line->type == Constant::CURRENCY_TYPE_MONEY) {
            data.moneyNeed = line->amountMax;
            // With &= a single cost that can't be paid keeps pass false whatever follows, so the
            // caller has to set it to true first.
            data.pass &= data.moneyCurr >= data.moneyNeed;
        } else if (data.materials.size() < mostShown) {
            ShareCardData& card = data.materials.emplace_back(line->readShareCardData());
            // amountMin holds what the player owns: with 3 owned and 5 needed, isExist and pass
            // become false.
            card.amountMin = User::instance().readUsableAmount(line->type, line->rewardID);
            card.isExist = card.amountMin >= line->amountMax;
            data.pass &= card.isExist;
        }
    }
}

}  // namespace

Status HeroStrengthen::status(const Hero& hero) {
    const auto rule = nextStarRule(hero);
    const auto design = hero.readDesignData();
    // A rule is only found through a design, so design isn't null once rule is set. At
    // strengthLvMax the hero stops here even if a rule for a further star exists.
    if (!rule || hero.strengthenLv >= design->strengthLvMax) return Status::NEXT_NOT_EXIST;
    // A quality that is too low gives the same answer as a level that is too low.
    if (hero.lvCurr < rule->conditionLv || design->qualityInit < rule->conditionQuality)
        return Status::LEVEL_NOT_ENOUGH;
    return hero.checkStrengthenMaterials() ? Status::OK : Status::MATERIAL_NOT_ENOUGH;
}

bool HeroStrengthen::canBeSent(const Hero& hero) {
    // The order matters: status OK means that a rule exists, so nextStarRule can be dereferenced
    // after it. The check that writes to the error log comes last.
    return status(hero) == Status::OK && User::instance().money() >= nextStarRule(hero)->money &&
           !namesAnItemTwice(hero);
}

std::optional<Hero> HeroStrengthen::predict(const Hero& hero) {
    const auto rule = nextStarRule(hero);
    if (!rule) return std::nullopt;
    // Attributes are rebuilt once the copy has both its lowered level and its new star. Materials
    // aren't checked, so a hero that can't pay still gets a prediction.
    Hero after = withLevelsLost(hero, rule->lvPunishment);
    ++after.strengthenLv;
    after.rebuildAttribute();
    return after;
}

std::optional<StrengthenInfoUiData> HeroStrengthen::preview(const Hero& hero) {
    const auto rule = nextStarRule(hero);
    if (!rule) return std::nullopt;
    StrengthenInfoUiData data;
    data.heroBefore = hero.readHeroStrengthenUiData();
    // predict is empty only without a rule, which has been ruled out above, so it has a value
    // here.
    data.heroAfter = predict(hero)->readHeroStrengthenUiData();
    addCost(data, hero, rule->money, nextStarMaterials(hero));
    return data;
}

std::vector<std::shared_ptr<Hero>> HeroStrengthen::guardedMaterials(const Hero& hero) {
    return lossesAmong(nextStarMaterials(hero), hero,
                       [](const auto&, const Hero& copy) { return copy.readGuardAmount() > 0; });
}

StrengthenInfoUiData HeroStrengthen::highPreview(const Hero& hero) {
    const auto& manager = HeroManager::instance();
    const auto design = hero.readDesignData();
    StrengthenInfoUiData data;
    data.pass = true;
    data.moneyCurr = User::instance().money();
    data.heroBefore = hero.readHeroStrengthenUiData();
    if (!design || hero.highStrengthenLv >= manager.highStrengthenMaxLevel) return data;

    Hero after = hero;
    ++after.highStrengthenLv;
    // The skill is looked up for the level to come, not for the one that the hero has now.
    const std::string skillId = design->readStrengthenSkillData(after.highStrengthenLv);
    const auto skill = skillId.empty() ? nullptr : SkillManager::instance().readSkillData(skillId);
    if (skill) after.specialSkill.emplace(skillId, skill->lvInit);
    after.rebuildAttribute();
    data.heroAfter = after.readHeroStrengthenUiData();
    // A skill is announced only if the hero has none or a different one; a hero that already has
    // it gets no card.
    if (skill && (!hero.specialSkill || hero.specialSkill->dataId != skillId)) {
        ShareCardData& card = data.getSpecialSkill.emplace();
        card.smallResID = skill->readIcon(1);
        card.type = Constant::CARD_TYPE_SKILL;
        card.name = skill->name;
    }
    if (const auto level = design->highStrengthenLevel(after.highStrengthenLv)) addHighCost(data, *level);
    return data;
}

// ---------------------------------------------------------------- what a hero says of itself

bool Hero::canStrengthen() const {
    return HeroStrengthen::status(*this) == Status::OK;
}

bool Hero::checkStrengthenMaterials() const {
    // Amounts of one item are added up before the bag is asked: lines of 3 and 4 need 7, though a
    // bag with 5 would pass each line alone.
    std::map<std::string, int32_t> fromBag;
    for (const HeroMaterialLine& line : nextStarMaterials(*this)) {
        if (line.isItem()) fromBag[line.id] += line.amount;
        if (!hasCopies(line, *this)) return false;
    }
    return User::instance().heroMaterials.checkMaterials(fromBag);
}

bool Hero::canOpenHighStrengthenBut() const {
    const auto design = readDesignData();
    // Having all stars isn't enough: the design must also name a strategy for the levels beyond
    // them.
    return design && !design->heroHighStrengthenId.empty() && strengthenLv == design->strengthLvMax;
}

bool Hero::canHighStrengthen() const {
    const auto design = readDesignData();
    return design && design->highStrengthenLevel(highStrengthenLv + 1) &&
           design->qualityInit == Constant::COLOR_ORANGE && strengthenLv >= design->strengthLvMax &&
           highStrengthenLv < HeroManager::instance().highStrengthenMaxLevel &&
           checkHighStrengthenMaterials();
}

bool Hero::checkHighStrengthenMaterials() const {
    const auto design = readDesignData();
    const auto next = design ? design->highStrengthenLevel(highStrengthenLv + 1) : nullptr;
    // True when there is no next level, so this alone doesn't mean that a step exists;
    // canHighStrengthen tests the level first.
    return !next || std::ranges::all_of(next->consumeItem, [](const auto& cost) {
        return !cost || User::instance().readUsableAmount(cost->type, cost->rewardID) >= cost->amountMax;
    });
}

int32_t Hero::readStrengthenAmount() const {
    // A guard counts only while it has fewer stars than the hero it serves.
    const auto offers = [this](const auto& guard) {
        return guard && guard->strengthenLv < strengthenLv && guard->canStrengthen();
    };
    // The two bools add 0 or 1 each, and at most one is true: a star needs strengthenLv below
    // strengthLvMax, a high level needs it reached. A hero ready for its fourth star, with ready
    // guards at 2 and 3 stars, gives 2: itself and the first guard.
    return canStrengthen() + canHighStrengthen() +
           static_cast<int32_t>(std::ranges::count_if(guards, offers));
}

}  // namespace talvek
