/*
 * Works out what the design data of a world boss only implies: its picture, the hit points of its
 * monster group, the price of the next attack and the times of its schedule. Where a group, hero,
 * price list or schedule is missing, the result is empty or 0, so callers get no error to handle.
 */
#include "talvek/pvp/boss/boss_data.h"

#include <algorithm>

#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"

namespace talvek {

namespace {

// Both ends are clamped. From the prices 10, 20 and 50, times 0 or -1 gives 10, and times 2 or 7
// gives 50.
int32_t attackPrice(const std::vector<int32_t>& prices, int32_t times) {
    return prices.empty() ? 0 : prices[std::min(std::size_t(std::max(times, 0)), prices.size() - 1)];
}

}  // namespace

std::string BossStageData::readBossIconID() const {
    const auto group = MonsterGroupManager::instance().readMonsterGroupData(monsterGroupId);
    for (int32_t slot = 1; group && slot <= MonsterGroupData::SLOTS; ++slot) {
        const auto monster = group->monster(slot);
        if (monster.type != MonsterGroupData::TYPE_BOSS) continue;
        const auto hero = HeroManager::instance().readHeroData(monster.id);
        // The search ends at the first boss, even if his hero is unknown.
        return hero ? hero->readIcon(0) : "";
    }
    return {};
}

double BossStageData::readBossTotalHp() const {
    const auto group = MonsterGroupManager::instance().readMonsterGroupData(monsterGroupId);
    double total = 0;
    for (int32_t slot = 1; group && slot <= MonsterGroupData::SLOTS; ++slot) {
        const auto monster = group->monster(slot);
        // Level 1 adds nothing: with hpInit 1000, hpPerLv 100, hpExtended 50 and level 5 a monster
        // counts 1000 + 400 + 50 = 1450. Slots without a known hero count nothing.
        if (const auto hero = HeroManager::instance().readHeroData(monster.id))
            total += hero->hpInit + (monster.level - 1.0) * hero->hpPerLv + hero->hpExtended;
    }
    return total;
}

int32_t BossStageData::readChallengeMoney(int32_t times) const {
    return attackPrice(moneyList, times);
}

int32_t BossStageData::readChallengeCash(int32_t times) const {
    return attackPrice(cashList, times);
}

double BossStageData::readOpenDuration() const {
    return timeCondition ? std::max(timeCondition->duration, 0) * Constant::MILLISECOND_PER_MINUTE : 0;
}

std::optional<double> BossStageData::readNextOpening(double time) const {
    return timeCondition ? timeCondition->readNextFireTime(time) : std::nullopt;
}

}  // namespace talvek
