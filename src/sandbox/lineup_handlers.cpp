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
    const auto one = size_t(request.pos), other = size_t(request.targetPos);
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

}  // namespace

SANDBOX_FEATURE(Lineup, handlers) {
    handlers.on(&onExchange);
}

}  // namespace sandbox
