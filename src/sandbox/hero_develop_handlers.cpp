/*
 * Handles three ways to develop a hero card: evolution into another card, a further star, and
 * levels beyond the last star. The first two check their own conditions, work out the result on a
 * copy, and leave the common checks and the payment to `payForStep`; only after that is the
 * player's card changed. The third pays by its own list of items and reports through a status in
 * its answer.
 */
#include <algorithm>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "sandbox/leader_skills.h"
#include "talvek/hero/hero_material.h"
#include "talvek/msg/hero.h"
#include "talvek/skill/skill_data.h"

// Evolution, stars, and the levels beyond the last star.
namespace sandbox {

using namespace talvek;

namespace {

using DevelopCode = SHeroDevelopCode::Code;

// What a step takes: items, the ids of particular cards that are used up, and money. With
// `lacksCards` set, `cardIds` is incomplete and must not be paid.
struct DevelopCost {
    std::vector<RewardData> items;
    std::vector<std::string> cardIds;
    std::int32_t money = 0;
    bool lacksCards = false;
};

// Splits the material lines into items and cards, and takes nothing from the player yet.
DevelopCost developCost(const Player& player, const SHeroInfo& hero, std::int32_t price,
                        const std::vector<HeroMaterialLine>& lines) {
    DevelopCost cost;
    cost.money = price;
    for (const HeroMaterialLine& line : lines) {
        if (!line.isHeroCard()) {
            cost.items.push_back(thing(line.type, line.id, line.amount));
            continue;
        }
        std::int32_t missing = line.amount;
        const auto isInFormation = [&](const std::string& id) { return player.isInAnyFormation(id); };
        for (const auto& copy : line.copiesAmong(player.info().allheros, hero.id, isInFormation)) {
            // A copy may fit several lines but can be used up once: if two lines want one each and
            // both A and B fit, the first takes A and the second B.
            if (missing == 0 || std::ranges::count(cost.cardIds, copy->id) > 0) continue;
            cost.cardIds.push_back(copy->id);
            --missing;
        }
        // One line that falls short is enough, whatever the later ones find.
        cost.lacksCards |= missing > 0;
    }
    return cost;
}

// The step is tried on the hero's own record, which is put back afterwards.
bool wouldExceedCommanding(const Player& player, SHeroInfo& hero, SHeroInfo after) {
    const auto master = player.masterOf(hero.id);
    // Formations are searched for the master when the card is a guard, so a guard's step counts in
    // its master's formation.
    const std::string commanded = master ? master->id : hero.id;
    after.id = hero.id;
    // `commandingOf` is given only ids, so the tried values have to stand in the player's own
    // record while it counts. The swap below must be reached before returning.
    std::swap(hero, after);
    // Only formations with this card count; another that is over the limit doesn't stop the step.
    const bool exceeds = std::ranges::any_of(player.info().battleArrayData, [&](const auto& formation) {
        return formation && std::ranges::count(formation->heroSlots, commanded) > 0 &&
               player.commandingOf(formation->heroSlots) > player.commandingLimit();
    });
    std::swap(hero, after);
    return exceeds;
}

// The last checks of a step. When they pass it is paid, and the answer tells what is left.
template <class Answer>
DevelopCode payForStep(Player& player, SHeroInfo& hero, const SHeroInfo& after, const DevelopCost& cost,
                       Answer& answer) {
    // Both checks precede the payment, since nothing may be refused once `pay` has succeeded.
    if (cost.lacksCards) return SHeroDevelopCode::HERO_NOT_ENOUGH;
    if (wouldExceedCommanding(player, hero, after)) return SHeroDevelopCode::COMMANDING_NOT_ENOUGH;
    Price price = money(cost.money);
    price.lines.insert(price.lines.end(), cost.items.begin(), cost.items.end());
    if (const Payment payment = player.pay(price); !payment) {
        return payment.lacking == Constant::CURRENCY_TYPE_MONEY ? SHeroDevelopCode::MONEY_NOT_ENOUGHT
                                                                : SHeroDevelopCode::MATERIAL_NOT_ENOUGH;
    }
    // The cards go only after items and money have been paid, so a refused step costs none.
    for (const auto& id : cost.cardIds) player.removeCard(id);
    // Amounts are read after paying: the answer tells what remains, not what was taken.
    for (const auto& item : cost.items)
        answer.materials[item.rewardID] = player.amountOf(item.type, item.rewardID);
    answer.removeHeroIds = cost.cardIds;
    answer.money = player.info().money;
    return SHeroDevelopCode::SUCCESS;
}

SHeroInfo afterLosingLevels(SHeroInfo hero, std::int32_t levels) {
    if (levels <= 0) return hero;
    // Level 30 less 10 gives 20, and level 5 less 10 gives 1. Experience is lost only together
    // with levels.
    hero.lvCurr = std::max(hero.lvCurr - levels, 1);
    hero.expCurr = 0;
    return hero;
}

// Null for a missing card as for a missing design, so callers need to test only the design.
std::shared_ptr<const HeroData> designOfCard(const std::shared_ptr<SHeroInfo>& hero) {
    return hero ? HeroManager::instance().readHeroData(hero->dataId) : nullptr;
}

DevelopCode evolve(Player& player, const std::string& heroId) {
    const auto hero = player.heroOrGuard(heroId);
    const auto design = designOfCard(hero);
    if (!design) return SHeroDevelopCode::HERO_NOT_EXIST;
    const auto rule = design->qualityUpData;
    if (!rule || !HeroManager::instance().readHeroData(rule->newCardID))
        return SHeroDevelopCode::NEXT_CARD_NOT_EXIST;
    if (hero->lvCurr < rule->lvRequirement) return SHeroDevelopCode::HERO_LEVEL_NOT_ENOUGH;
    if (hero->strengthenLv < rule->strengthenLvRequirement)
        return SHeroDevelopCode::HERO_STRENGHEN_LEVEL_NOT_ENOUGH;
    // A guard has to stay below its master's initial quality: under a master of 4, a guard of 3
    // may evolve and one of 4 may not.
    if (const auto master = designOfCard(player.masterOf(heroId));
        master && master->qualityInit <= design->qualityInit)
        return SHeroDevelopCode::HERO_GUARD_QUALITY_ERROR;

    SHeroQualityUpResponse answer;
    answer.srcHeroId = heroId;
    // A copy with the old id, so the player's card stays untouched if the step is refused.
    answer.newHero = std::make_shared<SHeroInfo>(afterLosingLevels(*hero, rule->lvPunishment));
    answer.newHero->dataId = rule->newCardID;
    answer.newHero->highStrengthenLv = 0;
    const auto cost =
        developCost(player, *hero, rule->moneyRequirement, HeroMaterialLine::ofQualityUp(*rule));
    // Relies on SUCCESS being zero: any other code is a refusal and is handed on.
    if (const auto code = payForStep(player, *hero, *answer.newHero, cost, answer)) return code;
    // The new id is drawn after the payment, so a refused step uses up no number.
    answer.newHero->id = player.server().newCardId();
    openLeaderSkillSlots(*answer.newHero);
    player.replace(heroId, answer.newHero);
    player.send(answer);
    return SHeroDevelopCode::SUCCESS;
}

DevelopCode addStar(Player& player, const std::string& heroId) {
    const auto hero = player.heroOrGuard(heroId);
    const auto design = designOfCard(hero);
    if (!design) return SHeroDevelopCode::HERO_NOT_EXIST;
    const std::int32_t star = hero->strengthenLv + 1;
    const auto rule = HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId, star);
    // `star` is the one to be reached: a card with 2 asks for the rule of 3, and is refused if the
    // design ends at 2.
    if (!rule || star > design->strengthLvMax) return SHeroDevelopCode::STRENGTHEN_LV_MAX;
    if (hero->lvCurr < rule->conditionLv) return SHeroDevelopCode::HERO_LEVEL_NOT_ENOUGH;
    if (design->qualityInit < rule->conditionQuality) return SHeroDevelopCode::HERO_QUALITY_NOT_ENOUGH;
    // A guard can't overtake its master: under one with 3 stars it may go from 2 to 3, but not
    // from 3 to 4.
    if (const auto master = player.masterOf(heroId); master && master->strengthenLv < star)
        return SHeroDevelopCode::HERO_GUARD_STRENGTHEN_ERROR;

    // Built aside and moved into the card after payment.
    SHeroInfo after = afterLosingLevels(*hero, rule->lvPunishment);
    after.strengthenLv = star;
    SHeroStrengthenResponse answer;
    const auto cost = developCost(player, *hero, rule->money, HeroMaterialLine::ofStar(*design, star));
    if (const auto code = payForStep(player, *hero, after, cost, answer)) return code;
    *hero = std::move(after);
    // The same record under the same id, unlike an evolved card, so formations and guards still
    // refer to it.
    answer.hero = hero;
    player.send(answer);
    return SHeroDevelopCode::SUCCESS;
}

// The step is a template argument, so each instance is a plain function that `on` accepts. A step
// sends its own answer on success; only refusals are sent here.
template <class Request, DevelopCode (*step)(Player&, const std::string&)>
void onDevelopStep(Player& player, const Request& request) {
    SHeroDevelopCode refusal;
    refusal.code = step(player, request.heroId);
    if (refusal.code != SHeroDevelopCode::SUCCESS) player.send(refusal);
}

SHeroStrengthenResponseMsg onHighStrengthen(Player& player, const CHeroStrengthenRequestMsg& request) {
    SHeroStrengthenResponseMsg answer;
    answer.heroId = request.herouuId;
    const auto refuse = [&](SHeroStrengthenResponseMsg::Status status) {
        answer.status = status;
        return answer;
    };
    const auto hero = player.heroOrGuard(request.herouuId);
    const auto design = designOfCard(hero);
    if (!design) return refuse(answer.FAIL_HIGH_STRENGTHEN_HERO_NOT_EXIST);
    // Levels beyond the stars open only when the design's last star is reached.
    if (hero->strengthenLv < design->strengthLvMax) return refuse(answer.FAIL_STRENGTHEN_LEVEL_NOT_ENOUGH);
    if (hero->highStrengthenLv >= HeroManager::instance().highStrengthenMaxLevel)
        return refuse(answer.FAIL_HIGH_STRENGTHEN_LEVEL_GET_MAX);
    // Asks for the level to come, so a card at 0 pays what level 1 costs.
    const auto level = design->highStrengthenLevel(hero->highStrengthenLv + 1);
    if (!level) return refuse(answer.FAIL_HIGH_STRENGTHEN_DESIGN_DATA_NOT_ENOUGH);

    const Price price(level->consumeItem);
    const Payment payment = player.pay(price);
    // The last way to be refused; the card is first changed below.
    if (!payment) return refuse(answer.FAIL_HIGH_STRENGTHEN_CONSUME_ITEM_NOT_ENOUGH);
    answer.removeUUids = payment.cardIdsByDesign;
    // Raised before the skill is looked up, which thus belongs to the new level.
    answer.heroAgainStrengthenLv = ++hero->highStrengthenLv;
    // A special skill that takes the place of the card's own begins at its first level.
    const auto skillId = design->readStrengthenSkillData(hero->highStrengthenLv);
    const auto skill = SkillManager::instance().readSkillData(skillId);
    if (skill && skillId != design->specialSkillID) hero->specialSkillLv = skill->lvInit;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(HeroDevelop, handlers) {
    handlers.on(&onDevelopStep<CHeroQualityUp, evolve>);
    handlers.on(&onDevelopStep<CHeroStrengthenRequest, addStar>);
    handlers.on(&onHighStrengthen);
}

}  // namespace sandbox
