/*
 * Works out which development steps a hero has open at this moment and how many there are for him
 * and his bodyguards together. Each can... method joins the rules of the design tables with a
 * check of materials, and the read...Amount methods add up their results. Everything is computed
 * from User and the tables on each call, so nothing needs refreshing when the bag changes.
 */
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_next_step.h"
#include "talvek/user/user.h"

// What the player could do for a hero now. The server decides; this only says what is offered.
namespace talvek {
namespace {

// Only lines for hero cards are judged here. Other lines pass and have to be checked by the
// caller. If a line asks for 2 copies and one can be used up, the answer is no.
bool hasCopies(const HeroMaterialLine& line, const Hero& hero) {
    return !line.isHeroCard() || std::ssize(copiesToUseUp(line, hero)) >= line.amount;
}

}  // namespace

bool Hero::canStrengthen() const {
    const auto design = readDesignData();
    if (!design || strengthenLv >= design->strengthLvMax) return false;
    // The conditions are those of the level to be reached. At +4 with a maximum of 5 the entry for
    // 5 is read; at +5 the check above has already ended it.
    const auto strategy =
        HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId, strengthenLv + 1);
    return strategy && lvCurr >= strategy->conditionLv && design->qualityInit >= strategy->conditionQuality &&
           checkStrengthenMaterials();
}

bool Hero::canHighStrengthen() const {
    const auto design = readDesignData();
    if (!design) return false;
    const auto& manager = HeroManager::instance();
    const auto& table = lookUp(manager.heroStrengthenData, design->heroHighStrengthenId);
    // High strengthening has its own level and starts only when the ordinary one is full. The next
    // level needs an entry in the hero's table and must also lie within the manager's common
    // maximum.
    return table && lookUp(table->strengthenLevelData, highStrengthenLv + 1) &&
           design->qualityInit == Constant::COLOR_ORANGE && strengthenLv >= design->strengthLvMax &&
           highStrengthenLv < manager.highStrengthenMaxLevel && checkHighStrengthenMaterials();
}

bool Hero::canQualityUp() const {
    const auto design = readDesignData();
    if (!design || !design->qualityUpData) return false;
    const auto& rule = *design->qualityUpData;
    return HeroManager::instance().readHeroData(rule.newCardID) && lvCurr >= rule.lvRequirement &&
           strengthenLv >= rule.strengthenLvRequirement && checkQualityUpMaterials();
}

bool Hero::canOpenHighStrengthenBut() const {
    const auto design = readDesignData();
    // Decides by the hero's progress alone. Colour and materials are left to canHighStrengthen, so
    // this can be true while that is false.
    return design && !design->heroHighStrengthenId.empty() && strengthenLv == design->strengthLvMax;
}

bool Hero::checkStrengthenMaterials() const {
    const auto design = readDesignData();
    if (!design) return false;
    // Amounts are added up per item before the bag is asked, because several lines may want the
    // same one. Lines of 3 and 2 need 5 together; checked one by one, 4 in the bag would satisfy
    // both.
    std::map<std::string, int32_t> fromBag;
    for (const HeroMaterialLine& line : HeroMaterialLine::ofStar(*design, strengthenLv + 1)) {
        if (line.isItem()) fromBag[line.id] += line.amount;
        if (!hasCopies(line, *this)) return false;
    }
    return User::instance().heroMaterials.checkMaterials(fromBag);
}

bool Hero::checkQualityUpMaterials() const {
    const auto design = readDesignData();
    if (!design || !design->qualityUpData) return false;
    const auto lines = HeroMaterialLine::ofQualityUp(*design->qualityUpData);
    return std::ranges::all_of(lines, [this](const HeroMaterialLine& line) {
        return line.isItem() ? User::instance().heroMaterials.checkMaterial(line.id, line.amount)
                             : hasCopies(line, *this);
    });
}

bool Hero::checkHighStrengthenMaterials() const {
    const auto design = readDesignData();
    const auto& tables = HeroManager::instance().heroStrengthenData;
    const auto table = design ? lookUp(tables, design->heroHighStrengthenId) : nullptr;
    const auto next = table ? lookUp(table->strengthenLevelData, highStrengthenLv + 1) : nullptr;
    // Without a next level there is no cost to fail on, so the result is true. canHighStrengthen
    // looks up that level itself and refuses there. An empty cost entry asks for nothing.
    return !next || std::ranges::all_of(next->consumeItem, [](const auto& cost) {
        return !cost || User::instance().readUsableAmount(cost->type, cost->rewardID) >= cost->amountMax;
    });
}

int32_t Hero::readStrengthenAmount() const {
    const auto offers = [this](const auto& guard) {
        return guard && guard->strengthenLv < strengthenLv && guard->canStrengthen();
    };
    // Each bool counts as 0 or 1. A hero who can take the ordinary step but not the high one, with
    // two guards ready, gives 1 + 0 + 2 = 3. Guards count only while they are below him, as in the
    // develop lists.
    return canStrengthen() + canHighStrengthen() +
           static_cast<int32_t>(std::ranges::count_if(guards, offers));
}

int32_t Hero::readQualityUpAmount() const {
    const auto design = readDesignData();
    const auto offers = [&](const auto& guard) {
        const auto guardDesign = guard ? guard->readDesignData() : nullptr;
        // Strictly below: a guard of the master's own quality is not counted, even if he has the
        // materials.
        return guardDesign && design && guardDesign->qualityInit < design->qualityInit &&
               guard->canQualityUp();
    };
    return canQualityUp() + static_cast<int32_t>(std::ranges::count_if(guards, offers));
}

}  // namespace talvek
