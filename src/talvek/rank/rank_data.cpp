/*
 * Answers questions about ranks and patrols from the design data: a rank by its level, a patrol
 * with its events and rewards by id, and the longest patrol time. It also turns a rank's separate
 * bonus fields into one set of values keyed by property.
 */
#include "talvek/rank/rank_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

PropertyValues RankData::readHeroBonuses() const {
    // The keys are the property numbers as decimal text. A new bonus field has no effect on this
    // result until it gets a line here.
    const auto key = [](int32_t property) { return std::to_string(property); };
    return {
        {key(Constant::PROP_HP), addHeroHp},
        {key(Constant::PROP_ATTACK_PHYSICAL), addHeroPhysicalAttack},
        {key(Constant::PROP_ATTACK_MAGICAL), addHeroMagicalAttack},
        {key(Constant::PROP_ARMOR_PHYSICAL), addHeroPhysicalArmor},
        {key(Constant::PROP_ARMOR_MAGICAL), addHeroMagicalArmor},
        {key(Constant::PROP_CRITICAL_RATE), addHeroCriticalChance},
        {key(Constant::PROP_DODGE_RATE), addHeroDodgeRate},
        {key(Constant::PROP_HIT_RATE), addHeroHitRate},
        {key(Constant::PROP_ANTI_CRITICAL_RATE), addHeroAntiCriticalRate},
        {key(Constant::PROP_CRITICAL_DAMAGE), addHeroCriticalDamage},
        {key(Constant::PROP_ANTI_CRITICAL_DAMAGE), addHeroAntiCriticalDamage},
    };
}

std::shared_ptr<PatrolEventData> PatrolData::readPatrolEventData(std::string_view id) const {
    return findInBox<PatrolEventData>(events, id);
}

std::shared_ptr<RewardData> PatrolData::readRandomRewardData(std::string_view id) const {
    return findInBox<RewardData>(randomRewards, id);
}

std::shared_ptr<const RankData> RankManager::readRankData(int32_t level) const {
    // Ranks are stored by id, so finding a level takes a walk through them. If two share a level,
    // the first one met counts.
    for (const auto& [id, rank] : mapDesignData) {
        if (rank && rank->level == level) return rank;
    }
    return nullptr;
}

std::string RankManager::readRankName(int32_t level) const {
    const auto rank = readRankData(level);
    return rank ? rank->name : std::string();
}

std::shared_ptr<const PatrolData> RankManager::readPatrolData(const std::string& id) const {
    return lookUp(patrolLibs, id);
}

int32_t RankManager::getMaxRankTime(int32_t vipLevel) const {
    const auto vip = VipManager::instance().addVipTime(vipLevel);
    // A base of 8 and a VIP extra of 2 give 10. Missing options or an unknown VIP level add 0, and
    // a negative extra can't shorten the base.
    return (options ? options->maxPatrolTime : 0) + (vip ? std::max(0, vip->rankTime) : 0);
}

}  // namespace talvek
