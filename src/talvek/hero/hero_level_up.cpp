/*
 * Works out what a hero would gain and pay by swallowing other cards. The steps read once in the
 * constructor feed the maximum test, the missing experience and the preview alike. The candidate
 * list is ordered for the player to choose from, and the automatic pick filters and re-sorts that
 * same list.
 */
#include "talvek/hero/hero_level_up.h"

#include <algorithm>
#include <numeric>
#include <tuple>

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/collation.h"
#include "talvek/hero/hero.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

std::int32_t cardTypeOf(const HeroUiData& card) {
    return HeroManager::instance().readHeroData(card.dataId)->cardType;
}

// Experience cards go first, the smallest yield ahead. The others follow by quality, then level,
// then dataId: quality 2 at level 30 goes before quality 3 at level 1.
bool isSwallowedSooner(const HeroUiData& one, const HeroUiData& other) {
    const bool isExpCard = cardTypeOf(one) == HeroData::CARDTYPE_EXP;
    if (isExpCard != (cardTypeOf(other) == HeroData::CARDTYPE_EXP)) return isExpCard;
    if (isExpCard) return one.swallowExp < other.swallowExp;
    if (const auto order = std::tie(one.quality, one.lvCurr) <=> std::tie(other.quality, other.lvCurr);
        order != 0)
        return order < 0;
    return compareTexts(one.dataId, other.dataId) < 0;
}

}  // namespace

// Keeps a reference, so the hero must outlive this object. Without design data the steps stay
// empty, which reads as the maximum level.
HeroLevelUp::HeroLevelUp(const Hero& hero) : hero_(hero) {
    if (const auto design = hero.readDesignData()) levelSteps_ = design->levelSteps(hero.lvCurr);
}

std::int32_t HeroLevelUp::expToMaximum() const {
    // The 64-bit start value keeps the sum in 64 bits. Steps of 100 and 200 with 30 experience in
    // hand give 270.
    return cappedAmount(
        std::accumulate(levelSteps_.begin(), levelSteps_.end(), -std::int64_t(hero_.expCurr)));
}

std::int32_t HeroLevelUp::cost(std::size_t cards) const {
    const auto design = hero_.readDesignData();
    return design ? design->swallowCost(hero_.lvCurr, cards) : 0;
}

HeroLvupData HeroLevelUp::preview(std::size_t cards, std::int64_t exp) const {
    Hero grown = hero_;
    std::int64_t left = hero_.expCurr + exp;
    for (const std::int32_t step : levelSteps_) {
        // Goes on below zero, so that -left ends as the experience still missing. With steps 100
        // and 200, 30 in hand and 80 gained, 110 - 100 leaves 10, one level; 10 - 200 gives -190,
        // so 190 are missing.
        left -= step;
        if (left > 0) ++grown.lvCurr;
    }
    grown.rebuildAttribute();

    const bool isMage = hero_.physicalAttack < hero_.magicalAttack;
    return {
        .lvupLevel = grown.lvCurr - hero_.lvCurr,
        .lvupHp = cappedAmount(std::int64_t(grown.hpMax) - std::int64_t(hero_.hpMax)),
        .lvupAttackValue =
            isMage ? grown.magicalAttack - hero_.magicalAttack : grown.physicalAttack - hero_.physicalAttack,
        .needMoney = cost(cards),
        .haveMoney = User::instance().money(),
        .maxLevelNeedExp = cappedAmount(-left),
    };
}

std::vector<HeroUiData> HeroLevelUp::candidates() const {
    const User& user = User::instance();
    std::vector<HeroUiData> cards;
    for (const auto& [id, card] : user.heros()) {
        const auto design = card->readDesignData();
        if (!design || design->cardType == HeroData::CARDTYPE_NOT_OPERATE) continue;
        if (id == hero_.id || user.checkHeroInAllSlot(id)) continue;
        auto& data = cards.emplace_back(card->readHeroUiData());
        data.isSwallow = true;
        data.swallowExp = design->swallowExp(card->lvCurr);
    }
    std::ranges::stable_sort(cards, isSwallowedSooner);
    return cards;
}

std::optional<std::vector<HeroUiData>> HeroLevelUp::automaticPick() const {
    auto cards = candidates();
    std::erase_if(cards, [](const HeroUiData& card) {
        return cardTypeOf(card) != HeroData::CARDTYPE_EXP &&
               cardTypeOf(card) != HeroData::CARDTYPE_AUTOSELECT;
    });
    if (cards.empty()) return std::nullopt;
    // By yield alone now: an autoselect card worth 50 goes before an experience card worth 100.
    std::ranges::stable_sort(cards, {}, &HeroUiData::swallowExp);

    // One more card is needed where the last threshold is reached exactly: a level begins beyond it.
    std::size_t taken = 0;
    for (std::int64_t missing = isAtMaximum() ? 0 : std::max(expToMaximum(), 1);
         missing > 0 && taken < std::min(cards.size(), HeroData::SWALLOW_CARD_NUM);)
        missing -= cards[taken++].swallowExp;
    cards.resize(taken);
    return cards;
}

}  // namespace talvek
