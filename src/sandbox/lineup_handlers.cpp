/*
 * Lets the player rearrange his lineup: swap two slots, put a new hero into a slot, or empty one.
 * heroSlots, equippedBooks and equipSlots are parallel lists by slot index, so whether a handler
 * touches one or all three decides what becomes of the gear. The handlers check first and change
 * the player last, so a failed request leaves the lineup untouched.
 */
#include <algorithm>

#include "sandbox/handlers.h"
#include "talvek/msg/hero.h"

namespace sandbox {

namespace {

// A slot's equipment and book go with its hero.
talvek::SHeroExChangeHeroResponse onExchange(Player& player, const talvek::CHeroExChangeHero& request) {
    auto& info = player.info();
    talvek::SHeroExChangeHeroResponse answer;
    answer.pos = request.pos;
    answer.targetPos = request.targetPos;
    if (!Player::isSlot(request.pos) || !Player::isSlot(request.targetPos)) {
        answer.status = answer.FAIL_INDEX_OUTOF_BOUND;
        return answer;
    }
    // The cast comes after the isSlot checks, as a negative position would turn into a huge index.
    const auto one = size_t(request.pos), other = size_t(request.targetPos);
    // The first slot must hold a hero. The second may be empty, which makes the exchange a plain
    // move, but the leader can't be moved away like that.
    if (info.heroSlots[one].empty()) {
        answer.status = answer.FAIL_NEW_HERO_NOT_FOUND;
    } else if (request.pos == Player::leaderSlot && info.heroSlots[other].empty()) {
        answer.status = answer.FAIL_LEADER_HERO_NOT_EMPTY;
    } else {
        std::swap(info.heroSlots[one], info.heroSlots[other]);
        std::swap(info.equippedBooks[one], info.equippedBooks[other]);
        std::swap(info.equipSlots[one], info.equipSlots[other]);
    }
    return answer;
}

// A slot's equipment and book stay for the new hero.
talvek::SHeroChangeHeroResponse onChangeHero(Player& player, const talvek::CHeroChangeHero& request) {
    talvek::SHeroChangeHeroResponse answer;
    if (!Player::isSlot(request.pos)) {
        answer.status = answer.FAIL_INDEX_OUTOF_BOUND;
        return answer;
    }
    // The change is tried on a copy, so the commanding cost is that of the finished lineup,
    // without the hero who leaves. With a limit of 40 and a lineup that costs 40, replacing a hero
    // of 10 by one of 12 gives 42 and is refused.
    auto lineup = player.info().heroSlots;
    lineup[size_t(request.pos)] = request.newHeroId;
    if (request.newHeroId.empty()) {
        answer.status = answer.FAIL_NEW_HERO_ID_ILLEGAL;
    } else if (!player.hero(request.newHeroId)) {
        answer.status = answer.FAIL_NEW_HERO_NOT_FOUND;
    } else if (player.slotOf(request.newHeroId) >= 0) {
        answer.status = answer.FAIL_HERO_ALLREADY_IN_SLOTS;
    } else if (player.commandingOf(lineup) > player.commandingLimit()) {
        answer.status = answer.FAIL_NOT_ENOUGH_LEADING_POW;
    } else {
        player.info().heroSlots = lineup;
    }
    return answer;
}

// The slot's equipment and book go back into their bags. The leader's slot is never empty.
talvek::SHeroCancelHeroBattleResponse onRemoveHero(Player& player,
                                                   const talvek::CHeroCancelHeroBattle& request) {
    auto& info = player.info();
    talvek::SHeroCancelHeroBattleResponse answer;
    const auto slot = size_t(request.pos);
    if (!Player::isSlot(request.pos) || request.pos == Player::leaderSlot) {
        answer.status = answer.FAIL_INDEX_OUTOF_BOUND;
    } else if (info.heroSlots[slot].empty()) {
        answer.status = answer.FAIL_HERO_NOT_IN_SLOTS;
    } else {
        info.heroSlots[slot].clear();
        info.equippedBooks[slot].clear();
        std::ranges::fill(info.equipSlots[slot], "");
    }
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Lineup, handlers) {
    handlers.on(&onExchange);
    handlers.on(&onChangeHero);
    handlers.on(&onRemoveHero);
}

}  // namespace sandbox
