#pragma once

#include <algorithm>
#include <tuple>

#include "talvek/hero/hero_data.h"

// What evolutions and stars use up. The client shows by these rules which cards will go, and the practice
// server takes them by the same ones.
namespace talvek {

struct HeroMaterialLine {
    std::int32_t type;
    std::string id;
    std::int32_t amount;
    std::int32_t leastStars, mostStars;  // of hero cards

    static std::vector<HeroMaterialLine> ofQualityUp(const HeroQualityUpData& rule);
    static std::vector<HeroMaterialLine> ofStar(const HeroData& design, std::int32_t star);

    bool isItem() const;
    bool isHeroCard() const;

    // The cards that can serve, in the order in which they go: the fewest stars first, then the lowest level;
    // among equals one without guards. Whoever grows, alone or as the card's guard, doesn't use the card up.
    template <class Card, class IsInFormation>
    std::vector<std::shared_ptr<Card>> copiesAmong(const std::vector<std::shared_ptr<Card>>& cards,
                                                   const std::string& growingId,
                                                   IsInFormation isInFormation) const {
        const auto grows = [&](const auto& card) { return card && card->id == growingId; };
        std::vector<std::shared_ptr<Card>> copies;
        std::ranges::copy_if(cards, std::back_inserter(copies), [&](const auto& card) {
            return card && card->dataId == id && card->strengthenLv >= leastStars &&
                   card->strengthenLv <= mostStars && !grows(card) &&
                   std::ranges::none_of(card->guards, grows) && !isInFormation(card->id);
        });
        std::ranges::sort(copies, {}, [](const auto& card) {
            const bool hasGuards =
                std::ranges::any_of(card->guards, [](const auto& guard) { return !!guard; });
            return std::tuple(card->strengthenLv, card->lvCurr, hasGuards, card->id);
        });
        return copies;
    }
};

}  // namespace talvek
