/*
 * Works out what a hero would become by evolving, by gaining a star or by advancing past the last
 * star, and what the step would take. Each preview finds the rule for the step, changes a copy of
 * the hero and fills in cards, money and the pass flag. The cards shown and the losses warned
 * about both come from copiesToUseUp, so they follow one order. The obstacle methods answer with
 * the first reason found, as text.
 */
#include "talvek/hero/hero_next_step.h"

#include <algorithm>
#include <set>

#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/hero/hero_material.h"
#include "talvek/item/item_data.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

// Those of the cards to be used up that the player would be sorry to lose.
template <class IsLoss>
std::vector<std::shared_ptr<Hero>> lossesAmong(const std::vector<HeroMaterialLine>& lines, const Hero& hero,
                                               IsLoss isLoss) {
    std::vector<std::shared_ptr<Hero>> losses;
    for (const HeroMaterialLine& line : lines) {
        if (!line.isHeroCard()) continue;
        // The candidates come in the order in which they go, so cutting the list to the line's
        // amount leaves just the cards that would be used. Of 5 copies for an amount of 2, only
        // the first two are judged.
        auto copies = copiesToUseUp(line, hero);
        // The minimum keeps resize from lengthening the list with null pointers, which the loop
        // below would dereference. One copy for an amount of 3 stays one.
        copies.resize(std::min(copies.size(), std::size_t(line.amount)));
        for (const auto& copy : copies) {
            if (isLoss(line, *copy)) losses.push_back(copy);
        }
    }
    return losses;
}

void addItemCard(std::vector<ShareCardData>& cards, const HeroMaterialLine& line) {
    // An item without design data gets no card, so there can be fewer cards than lines.
    if (!ItemManager::instance().readDesignData(line.id)) return;
    RewardData item;
    item.type = line.type;
    item.rewardID = line.id;
    ShareCardData& card = cards.emplace_back(item.readShareCardData(line.amount));
    // On a material card amountMin is what the player owns; the amount needed went in through
    // readShareCardData.
    card.amountMin = User::instance().heroMaterials.getAmount(line.id);
    card.isExist = card.amountMin >= line.amount;
}

void addHeroCards(std::vector<ShareCardData>& cards, const HeroMaterialLine& line, const Hero& hero) {
    constexpr std::int32_t mostShown = 6;
    const auto design = HeroManager::instance().readHeroData(line.id);
    if (!design) return;
    const auto copies = copiesToUseUp(line, hero);
    // Each copy needed gets a card of its own, up to the limit: a line for 8 copies shows 6.
    for (std::int32_t index = 0; index < std::min(line.amount, mostShown); ++index) {
        const auto copy = lookUp(copies, index);
        ShareCardData& card = cards.emplace_back(design->readShareCardData());
        card.amount = 1;
        // Counts the copies left from this slot on. With 2 copies for an amount of 3, the cards
        // get 2, 1 and 0, and the last one is marked as missing.
        card.amountMin = std::max(std::int32_t(copies.size()) - index, 0);
        card.isExist = copy != nullptr;
        // A slot without a copy shows the stars that the line asks for, and -1 in place of a
        // level.
        card.strengthenLv = copy ? copy->strengthenLv : line.leastStars;
        card.level = copy ? copy->lvCurr : -1;
    }
}

// The status of `heroBefore` has judged the materials already.
void addCost(DevelopInfoUiData& data, const Hero& hero, std::int32_t money,
             const std::vector<HeroMaterialLine>& lines) {
    for (const HeroMaterialLine& line : lines) {
        if (line.isItem()) addItemCard(data.materials, line);
        if (line.isHeroCard()) addHeroCards(data.materials, line, hero);
    }
    data.moneyNeed = money;
    data.moneyCurr = User::instance().money();
    // heroBefore is dereferenced here, so the caller must set it first. Money is judged apart from
    // the status, and the exact sum is enough.
    data.pass = data.heroBefore->status == HeroDevelopUiData::OK && data.moneyCurr >= money;
}

// The hero is taken by value, so the caller's stays as it was. The level stops at 1: level 3 with
// 5 levels lost gives 1, not -2.
Hero withLevelsLost(Hero hero, std::int32_t levels) {
    hero.lvCurr = std::max(hero.lvCurr - levels, 1);
    hero.expCurr = 0;
    hero.highStrengthenLv = 0;
    return hero;
}

// A rule counts only if the card it leads to has design data too. Callers can take null as the
// single sign that there is no evolution.
std::shared_ptr<const HeroQualityUpData> evolutionRule(const Hero& hero) {
    const auto design = hero.readDesignData();
    const auto rule = design ? design->qualityUpData : nullptr;
    return rule && HeroManager::instance().readHeroData(rule->newCardID) ? rule : nullptr;
}

std::shared_ptr<const HeroStrengthenStrategy> nextStarRule(const Hero& hero) {
    const auto design = hero.readDesignData();
    if (!design) return nullptr;
    // Rules are kept by the star to be reached: a hero with 3 stars gets the rule for star 4.
    return HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId,
                                                          hero.strengthenLv + 1);
}

// The hero must have design data, as it is dereferenced here. A rule from nextStarRule proves that
// it has.
std::vector<HeroMaterialLine> nextStarMaterials(const Hero& hero) {
    return HeroMaterialLine::ofStar(*hero.readDesignData(), hero.strengthenLv + 1);
}

// Only the first two costs beside the money have a slot, and only they are checked.
void addHighCost(StrengthenInfoUiData& data, const HeroStrengthenLevelData& level) {
    constexpr std::size_t mostShown = 2;
    for (const auto& line : level.consumeItem) {
        if (!line) continue;
        if (line->type == Constant::CURRENCY_TYPE_MONEY) {
            data.moneyNeed = line->amountMax;
            // The flag can only be lowered here, so it must arrive as true, and moneyCurr must be
            // set already.
            data.pass &= data.moneyCurr >= data.moneyNeed;
        } else if (data.materials.size() < mostShown) {
            ShareCardData& card = data.materials.emplace_back(line->readShareCardData());
            card.amountMin = User::instance().readUsableAmount(line->type, line->rewardID);
            card.isExist = card.amountMin >= line->amountMax;
            data.pass &= card.isExist;
        }
    }
}

}  // namespace

// Narrows the player's cards to those with the line's data id and leaves choice and order to
// copiesAmong, which also gets the hero's own id and a test for cards placed in a slot.
std::vector<std::shared_ptr<Hero>> copiesToUseUp(const HeroMaterialLine& line, const Hero& hero) {
    const User& user = User::instance();
    return line.copiesAmong(user.readHeroByDataId(line.id), hero.id,
                            [&](const std::string& id) { return user.checkHeroInAllSlot(id); });
}

// ---------------------------------------------------------------- evolution

std::optional<Hero> HeroQualityUp::predict(const Hero& hero) {
    const auto rule = evolutionRule(hero);
    if (!rule) return std::nullopt;
    Hero after = withLevelsLost(hero, rule->lvPunishment);
    // The evolved card gets a new uuid from the server, so the prediction carries none.
    after.id.clear();
    after.dataId = rule->newCardID;
    // Comes last, so that the attributes are rebuilt from the new card and the lowered level.
    after.rebuildAttribute();
    return after;
}

std::optional<QualityUpInfoUiData> HeroQualityUp::preview(const Hero& hero) {
    const auto rule = evolutionRule(hero);
    if (!rule) return std::nullopt;
    QualityUpInfoUiData data;
    data.heroBefore = hero.readHeroQualityUpUiData();
    // The result of predict needs no check, because it depends on the same rule that was just
    // found.
    data.heroAfter = predict(hero)->readHeroQualityUpUiData();
    data.heroAfter->highStrengthenIsOpen = false;
    addCost(data, hero, rule->moneyRequirement, HeroMaterialLine::ofQualityUp(*rule));
    return data;
}

// The tests run in a fixed order and the first failure is the answer. Meeting a requirement
// exactly is enough: level 40 passes for 40.
std::string HeroQualityUp::obstacle(const Hero& hero) {
    const auto rule = evolutionRule(hero);
    if (!rule) return "no next card";
    if (hero.lvCurr < rule->lvRequirement) return "level too low";
    if (hero.strengthenLv < rule->strengthenLvRequirement) return "too few stars";
    if (User::instance().money() < rule->moneyRequirement) return "too little money";
    return {};
}

std::vector<std::shared_ptr<Hero>> HeroQualityUp::getOverStrenghLevelHeros(const Hero& hero) {
    constexpr std::int32_t preciousQuality = 4;
    const auto rule = evolutionRule(hero);
    if (!rule) return {};
    return lossesAmong(
        HeroMaterialLine::ofQualityUp(*rule), hero, [](const HeroMaterialLine& line, const Hero& copy) {
            const auto design = copy.readDesignData();
            // Guards alone make a copy a loss, whatever its quality. Otherwise both other tests
            // must hold: at quality 4, a copy with 3 stars is listed for a line that needs 2, and
            // one with 2 stars is not.
            return copy.readGuardAmount() > 0 ||
                   (design && design->qualityInit >= preciousQuality && copy.strengthenLv > line.leastStars);
        });
}

// ---------------------------------------------------------------- stars, and beyond

std::optional<Hero> HeroStrengthen::predict(const Hero& hero) {
    const auto rule = nextStarRule(hero);
    if (!rule) return std::nullopt;
    Hero after = withLevelsLost(hero, rule->lvPunishment);
    // Unlike an evolution, a star leaves the id and the card as they are; only the star count
    // rises, and levels may be lost.
    ++after.strengthenLv;
    after.rebuildAttribute();
    return after;
}

std::optional<StrengthenInfoUiData> HeroStrengthen::preview(const Hero& hero) {
    const auto rule = nextStarRule(hero);
    if (!rule) return std::nullopt;
    StrengthenInfoUiData data;
    data.heroBefore = hero.readHeroStrengthenUiData();
    data.heroAfter = predict(hero)->readHeroStrengthenUiData();
    addCost(data, hero, rule->money, nextStarMaterials(hero));
    return data;
}

std::string HeroStrengthen::obstacle(const Hero& hero) {
    const auto design = hero.readDesignData();
    const auto rule = nextStarRule(hero);
    // A rule exists only where design data does, so testing the rule first makes the use of design
    // valid here and below. The design's own maximum holds even if the strategy has a rule for a
    // further star.
    if (!rule || hero.strengthenLv >= design->strengthLvMax) return "no next star";
    if (hero.lvCurr < rule->conditionLv) return "level too low";
    if (design->qualityInit < rule->conditionQuality) return "quality too low";
    if (User::instance().money() < rule->money) return "too little money";
    std::set<std::string> items;
    for (const HeroMaterialLine& line : nextStarMaterials(hero)) {
        // Only items are held against the set, so a hero card may occur on several lines. The
        // first item id met again ends the check with an error naming the star, the strategy and
        // the item.
        if (!line.isItem() || items.insert(line.id).second) continue;
        const std::string fault = "Star " + std::to_string(hero.strengthenLv + 1) + " of " +
                                  design->strengthenStrategyId + " names " + line.id + " twice";
        Utility::error(hero, fault);
        return fault;
    }
    return hero.checkStrengthenMaterials() ? "" : "too few materials";
}

std::vector<std::shared_ptr<Hero>> HeroStrengthen::guardedMaterials(const Hero& hero) {
    return lossesAmong(nextStarMaterials(hero), hero,
                       [](const auto&, const Hero& copy) { return copy.readGuardAmount() > 0; });
}

StrengthenInfoUiData HeroStrengthen::highPreview(const Hero& hero) {
    const auto& manager = HeroManager::instance();
    const auto design = hero.readDesignData();
    StrengthenInfoUiData data;
    // Starts as true because addHighCost only ever lowers it.
    data.pass = true;
    data.moneyCurr = User::instance().money();
    data.heroBefore = hero.readHeroStrengthenUiData();
    if (!design || hero.highStrengthenLv >= manager.highStrengthenMaxLevel) return data;

    Hero after = hero;
    ++after.highStrengthenLv;
    const std::string skillId = design->readStrengthenSkillData(after.highStrengthenLv);
    const auto skill = skillId.empty() ? nullptr : SkillManager::instance().readSkillData(skillId);
    // Only the copy gets the skill. A level without a skill id, or with an unknown one, leaves the
    // copy with the skill it had.
    if (skill) after.specialSkill.emplace(skillId, skill->lvInit);
    after.rebuildAttribute();
    data.heroAfter = after.readHeroStrengthenUiData();
    // Compares with the hero as it was, since `after` already has the skill. A level that keeps
    // the same skill id announces nothing.
    if (skill && (!hero.specialSkill || hero.specialSkill->dataId != skillId)) {
        ShareCardData& card = data.getSpecialSkill.emplace();
        card.smallResID = skill->readIcon(1);
        card.type = Constant::CARD_TYPE_SKILL;
        card.name = skill->name;
    }
    if (const auto level = design->highStrengthenLevel(after.highStrengthenLv)) addHighCost(data, *level);
    return data;
}

// A hero that is no guard is tested with its own new commanding. For a guard the master is tested,
// as the master's points include the guard's share: a master at 50 whose guard goes from 8 to 11
// is tested with 53.
bool exceedsCommanding(const Hero& hero, const Hero& after) {
    const User& user = User::instance();
    const auto master = user.readMasterByGuardId(hero.id);
    if (!master) return user.checkChangeHeroCommanding(hero.id, after.commanding);
    // Without guard data there is nothing to compute the share from, and the answer is false.
    const auto& guards = HeroGuardManager::instance().guardExtraData;
    return guards &&
           user.checkChangeHeroCommanding(
               master->id, master->commanding - guards->readCommanding(hero) + guards->readCommanding(after));
}

}  // namespace talvek
