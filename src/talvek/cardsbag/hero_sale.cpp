/*
 * Decides which heroes can be sold and what a given choice of them brings. Both list functions
 * walk all heroes of the current user and leave out those without design data and those in a
 * formation slot. The constructor takes ids, such as those from spareHeroIds(), and adds up their
 * money, guards and groups. Prices in the list and in the total come from salePrice(), so they
 * rest on the same rule. Nothing is kept between calls: each reads the user anew.
 */
#include "talvek/cardsbag/hero_sale.h"

#include <algorithm>
#include <tuple>

#include "talvek/core/util/collation.h"
#include "talvek/hero/hero.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// A hero without design data counts as 0, so it still joins a group but adds nothing to the total.
std::int32_t salePrice(const Hero& hero) {
    const auto design = hero.readDesignData();
    return design ? design->salePrice(hero.lvCurr) : 0;
}

}  // namespace

std::vector<HeroUiData> HeroSale::getSellHeroUiDataList() {
    const User& user = User::instance();
    std::vector<HeroUiData> moneyCards, others;
    for (const auto& [id, hero] : user.heros()) {
        const auto design = hero->readDesignData();
        if (!design || design->cardType == HeroData::CARDTYPE_NOT_OPERATE || user.checkHeroInAllSlot(id))
            continue;
        auto& list = design->cardType == HeroData::CARDTYPE_MONEY ? moneyCards : others;
        list.emplace_back(hero->readHeroUiData()).priceSell = salePrice(*hero);
    }
    // Sorts upwards by the given key, then level, then strengthenLv. Only heroes equal in all
    // three are ordered by dataId, and full equals keep the order of the user's container.
    const auto sortBy = [](std::vector<HeroUiData>& list, auto firstKey) {
        const auto rank = [&](const HeroUiData& hero) {
            return std::tuple(firstKey(hero), hero.lvCurr, hero.strengthenLv);
        };
        std::ranges::stable_sort(list, [&](const HeroUiData& one, const HeroUiData& other) {
            return rank(one) != rank(other) ? rank(one) < rank(other)
                                            : compareTexts(one.dataId, other.dataId) < 0;
        });
    };
    // The sort runs upwards, so the price is negated to put the dearest first: 500 and 200 become
    // -500 and -200. Widening to 64 bits first keeps the negation from overflowing.
    sortBy(moneyCards, [](const HeroUiData& hero) { return -std::int64_t(hero.priceSell); });
    sortBy(others, [](const HeroUiData& hero) { return hero.quality; });
    std::ranges::move(others, std::back_inserter(moneyCards));
    return moneyCards;
}

std::vector<std::string> HeroSale::spareHeroIds() {
    const User& user = User::instance();
    std::vector<std::string> ids;
    for (const auto& [id, hero] : user.heros()) {
        const auto design = hero->readDesignData();
        // Stricter than the list to pick from: a hero of another card type, or one with guards,
        // can be ticked there but isn't taken here.
        const bool isSpare = design && (design->cardType == HeroData::CARDTYPE_AUTOSELECT ||
                                        design->cardType == HeroData::CARDTYPE_MONEY);
        if (isSpare && !user.checkHeroInAllSlot(id) && hero->readGuardAmount() == 0) ids.push_back(id);
    }
    return ids;
}

HeroSale::HeroSale(const std::vector<std::string>& heroIds) {
    for (const std::string& id : heroIds) {
        const auto hero = User::instance().readHero(id);
        if (!hero) continue;
        // The sum is formed in double, where adding two 32-bit amounts can't overflow, and is
        // turned back into an integer after each hero.
        money = toInteger(double(money) + salePrice(*hero));
        includesGuards |= hero->readGuardAmount() > 0;
        // Two copies at level 10 and one at level 11 make two groups, even with the same dataId
        // and strengthenLv.
        const auto group = std::ranges::find_if(groups, [&](const ShareCardData& card) {
            return card.dataId == hero->dataId && card.strengthenLv == hero->strengthenLv &&
                   card.level == hero->lvCurr;
        });
        if (group != groups.end()) {
            ++group->amount;
        } else {
            groups.emplace_back(hero->readShareCardData()).dataId = hero->dataId;
        }
    }
}

}  // namespace talvek
