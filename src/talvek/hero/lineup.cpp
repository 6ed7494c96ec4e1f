/*
 * Gathers heroes, equipment, books, rank and formation into one value and adds up the power of its
 * heroes. A User hands over its own lists, while an SUserInfo names its cards by id, so there the
 * builder looks each id up and makes new objects. A hero or book id without a card leaves a null
 * in its place; that keeps list positions equal to slots, which slotOf relies on.
 */
#include "talvek/hero/lineup.h"

#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_attributes.h"
#include "talvek/msg/player_state.h"
#include "talvek/user/user.h"

namespace talvek {

Lineup Lineup::of(const User& user) {
    return {user.heroSlots, user.equipSlots, user.userBookInfos, user.rank, user.readBattleArrayMaxValue()};
}

Lineup Lineup::of(const SUserInfo& info) {
    Lineup lineup;
    for (const std::string& heroId : info.heroSlots) {
        // Added before the search, so an id that no card matches still takes its slot: if the
        // second of three ids has no card, the third hero stays at index 2.
        auto& hero = lineup.heroes.emplace_back();
        const auto card =
            std::ranges::find_if(info.allheros, [&](const auto& own) { return own && own->id == heroId; });
        if (card == info.allheros.end()) continue;
        hero = std::make_shared<Hero>();
        hero->initByMsgData(**card);
    }
    for (const auto& worn : info.equipSlots) {
        std::vector<std::shared_ptr<SEquipInfo>> pieces;
        for (const std::string& equipId : worn) pieces.push_back(lookUp(info.equips, equipId));
        lineup.equips.emplace_back(std::make_shared<EquipGroup>())->initByMsg(pieces);
    }
    for (const std::string& bookId : info.equippedBooks) {
        auto& book = lineup.books.emplace_back();
        const auto& card = lookUp(info.userArtOfWarBooks, bookId);
        if (!card) continue;
        book = std::make_shared<UserArtOfWarBook>();
        book->initMsgBookInfo(*card);
    }
    lineup.rank = info.rank;
    for (int32_t type = 0; type < std::ssize(info.battleArrayData); ++type) {
        // A later open type overwrites an earlier one: with 0 and 2 open out of four, 2 remains;
        // with none open it stays -1.
        if (lookUp(info.battleArrayData, type)) lineup.highestFormation = type;
    }
    return lineup;
}

int32_t Lineup::slotOf(std::string_view heroId) const {
    const auto found =
        std::ranges::find_if(heroes, [&](const auto& hero) { return hero && hero->id == heroId; });
    return heroId.empty() || found == heroes.end() ? -1 : static_cast<int32_t>(found - heroes.begin());
}

// Cut once for all of them, so it may be a little more than the sum of the single numbers.
int32_t Lineup::fightingNumber() const {
    double power = 0;
    for (const auto& hero : heroes) {
        if (hero)
            power +=
                HeroAttributes::inLineup(*hero, *this, HeroAttributes::HitPoints::exact).fightingNumber();
    }
    return toInteger(power);
}

}  // namespace talvek
