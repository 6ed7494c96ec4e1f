#include <algorithm>

#include "sandbox/account.h"
#include "sandbox/features.h"
#include "talvek/msg/hero.h"

namespace sandbox {

namespace {

constexpr std::int32_t slots = 5, leader = 2;

bool isSlot(std::int32_t slot) {
    return slot >= 0 && slot < slots;
}

// A slot's equipment and book go with its hero.
void onExchange(Session& session, const talvek::CHeroExChangeHero& request) {
    auto& player = *session.account->user;
    talvek::SHeroExChangeHeroResponse answer;
    answer.pos = request.pos;
    answer.targetPos = request.targetPos;
    if (!isSlot(request.pos) || !isSlot(request.targetPos)) {
        answer.status = answer.FAIL_INDEX_OUTOF_BOUND;
        return session.send(answer);
    }
    const auto one = size_t(request.pos), other = size_t(request.targetPos);
    for (auto* places : {&player.heroSlots, &player.equippedBooks}) places->resize(slots);
    player.equipSlots.resize(slots);
    if (player.heroSlots[one].empty()) {
        answer.status = answer.FAIL_NEW_HERO_NOT_FOUND;
    } else if (request.pos == leader && player.heroSlots[other].empty()) {
        answer.status = answer.FAIL_LEADER_HERO_NOT_EMPTY;
    } else {
        std::swap(player.heroSlots[one], player.heroSlots[other]);
        std::swap(player.equippedBooks[one], player.equippedBooks[other]);
        std::swap(player.equipSlots[one], player.equipSlots[other]);
    }
    session.send(answer);
}

}  // namespace

void addLineupHandlers(Handlers& handlers) {
    handlers.on(&onExchange);
}

}  // namespace sandbox
