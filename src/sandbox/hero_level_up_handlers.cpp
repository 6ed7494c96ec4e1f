/*
 * Raises a hero by letting it swallow other cards for money. onAddExp checks the hero, the number
 * of cards and then each card while it adds up their experience. Payment comes after all these
 * checks, and only then are the cards removed and the levels gained, so a refused request costs no
 * card.
 */
#include <set>

#include "sandbox/handlers.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/hero.h"

namespace sandbox {

namespace {

using talvek::HeroData;
using talvek::HeroManager;
using talvek::SHeroDevelopCode;

// Experience beyond the last level is lost.
void gainHeroExperience(talvek::SHeroInfo& hero, const HeroData& design, std::int64_t gain) {
    // Summed in 64 bits, since the gain of several cards may not fit the hero's 32.
    std::int64_t exp = hero.expCurr + gain;
    for (const std::int32_t step : design.levelSteps(hero.lvCurr)) {
        // An exactly full step doesn't raise the level yet. With steps of 100 and 150, 260 points
        // give two levels and leave 10, while 100 points stay at the old level.
        if (exp <= step) break;
        exp -= step;
        ++hero.lvCurr;
    }
    hero.expCurr = hero.lvCurr < design.lvMax ? std::int32_t(exp) : 0;
}

void onAddExp(Player& player, const talvek::CHeroAddExp& request) {
    const auto refuse = [&](SHeroDevelopCode::Code code) {
        SHeroDevelopCode refusal;
        refusal.code = code;
        player.send(refusal);
    };
    const auto hero = player.heroOrGuard(request.heroId);
    const auto design = hero ? HeroManager::instance().readHeroData(hero->dataId) : nullptr;
    if (!design) return refuse(SHeroDevelopCode::HERO_NOT_EXIST);
    if (hero->lvCurr >= design->lvMax) return refuse(SHeroDevelopCode::HERO_LEVEL_MAX);

    const auto& ids = request.consumeHeros;
    // The set finds a card that is named twice, which would otherwise bring its experience twice.
    if (ids.empty() || ids.size() > HeroData::SWALLOW_CARD_NUM ||
        std::set(ids.begin(), ids.end()).size() != ids.size())
        return refuse(SHeroDevelopCode::HERO_AMOUNT_WRONG);
    std::int64_t exp = 0;
    for (const auto& id : ids) {
        const auto card = player.hero(id);
        const auto cardDesign = card ? HeroManager::instance().readHeroData(card->dataId) : nullptr;
        if (!cardDesign) return refuse(SHeroDevelopCode::HERO_NOT_EXIST);
        if (player.isInAnyFormation(id)) return refuse(SHeroDevelopCode::HERO_FIGHTING);
        // The hero may itself be a guard. It can't swallow itself, nor the master whose list holds
        // it.
        if (card == hero || card == player.masterOf(hero->id) ||
            cardDesign->cardType == HeroData::CARDTYPE_NOT_OPERATE)
            return refuse(SHeroDevelopCode::HERO_NOT_MATCH);
        exp += cardDesign->swallowExp(card->lvCurr);
    }
    // The price follows from the level before the gain, so it has to be read before the hero is
    // raised.
    if (!player.pay(money(design->swallowCost(hero->lvCurr, ids.size()))))
        return refuse(SHeroDevelopCode::MONEY_NOT_ENOUGHT);

    for (const auto& id : ids) player.removeCard(id);
    gainHeroExperience(*hero, *design, exp);

    talvek::SHeroAddExpResponse answer;
    answer.heroId = hero->id;
    answer.lvCurr = hero->lvCurr;
    answer.expCurr = hero->expCurr;
    answer.removeHeroIds = ids;
    answer.money = player.info().money;
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(HeroLevelUp, handlers) {
    handlers.on(&onAddExp);
}

}  // namespace sandbox
