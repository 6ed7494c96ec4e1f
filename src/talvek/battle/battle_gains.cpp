/*
 * Applies the outcome of a battle wave to the User and records it for the result screen. Energy is
 * taken over after each wave, won or lost, while drops are gathered in the cache over all waves.
 * Only the last wave or a defeat fills the result. The old values are noted before anything is
 * credited, because the screen moves from them to the new ones.
 */
#include "talvek/battle/battle_gains.h"

#include "talvek/monster/monster_data.h"
#include "talvek/msg/battle.h"
#include "talvek/ui/fight/fight_result_data.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"

namespace talvek {

namespace {

// Between levels this is a fraction: 30 of 120 gives 0.25. Missing rules or a level that needs
// nothing give 0 instead of a division by zero.
double filledPartOfLevel(const User& user) {
    const auto rules = user.userData();
    const int32_t needed = rules ? rules->readExp(user.level) : 0;
    return needed > 0 ? double(user.experience) / needed : 0;
}

// The energy is passed in because the limits before the win go with the energy from before the
// wave.
FightResultData::Limits limitsOf(const User& user, int32_t energy) {
    const auto rules = user.userData();
    if (!rules) return {};
    return {energy, rules->readCommandingPt(user.level), rules->readMaxHeroCount(user.level),
            rules->readFriendCount(user.level)};
}

void cacheDrops(const SBattleSequence& wave, User& user) {
    for (const auto& action : wave.sequence) {
        if (!action) continue;
        for (const auto& effect : action->effectList) {
            if (!effect) continue;
            // Rewards and targets belong together by position. With three rewards and two targets
            // only the first two slots are looked at, and a slot counts only if both are set.
            for (std::size_t slot = 0; slot < std::min(effect->rewards.size(), effect->targetIdxs.size());
                 ++slot) {
                if (effect->rewards[slot] && effect->targetIdxs[slot])
                    user.dropCache.push_back(effect->rewards[slot]);
            }
        }
    }
}

void creditDrops(User& user, FightResultData& result) {
    // Empties the cache before crediting, so that no drop can be booked twice.
    for (const auto& drop : std::exchange(user.dropCache, {})) {
        user.addReward(drop.get());
        if (const auto reward = drop->getRewardData())
            result.getCardList.push_back(reward->readShareCardData(drop->count));
    }
}

// The server has granted everything, whatever the client makes of the levels.
void checkLevel(const User& user, int32_t serversLevel) {
    if (user.level == serversLevel) return;
    Utility::warnStatic("FightModule", "The level is " + std::to_string(user.level) + " here and " +
                                           std::to_string(serversLevel) + " on the server");
}

}  // namespace

void bookWave(const SBattleSequence& wave, FightResultData& result) {
    User& user = User::instance();
    const int32_t energyBefore = user.energy();
    // The wave brings the remaining energy as a total: 40 against 46 here is booked as -6. A
    // negative total counts as 0.
    if (wave.energy != energyBefore) user.changeEnergy(std::max(wave.energy, 0) - energyBefore);
    if (wave.bWin) cacheDrops(wave, user);
    // A won wave with more to come leaves the result untouched.
    if (wave.bWin && !wave.isLastGroup) return;

    result.isWin = wave.bWin;
    result.levleCurr = user.level;
    result.lvupLevel = 0;
    result.moneyCurr = user.money();
    result.getMoney = wave.money;
    result.expCurr = result.expTarget = filledPartOfLevel(user);
    result.getExp = wave.exp;
    result.loyaltyCurr = user.loyalty();
    if (!wave.bWin) return user.dropCache.clear();

    result.getLoyalty = wave.loyalty;
    result.rank = wave.rank;
    // Read before the experience is added, since that may raise the level on which the limits
    // depend.
    const auto limitsBefore = limitsOf(user, energyBefore);
    user.changeLoyalty(wave.loyalty);
    user.changeMoney(wave.money);
    checkLevel(user, wave.lvBefore);
    user.changeExp(wave.exp);
    checkLevel(user, wave.lvAfter);
    creditDrops(user, result);
    result.expTarget = filledPartOfLevel(user);
    // Counts all the levels gained, so going from 9 to 11 gives 2.
    result.lvupLevel = user.level - result.levleCurr;
    if (result.lvupLevel > 0) {
        result.before = limitsBefore;
        result.after = limitsOf(user, user.energy());
    }
}

}  // namespace talvek
