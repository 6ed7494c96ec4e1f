/*
 * Turns reward and buff records into design data, and fills a shop's refresh counters from it.
 * Each getRewardData() here gives null unless both strategyId and rewardDataId are set. Past that
 * check, the source depends on the record: a drop strategy, a lottery library or its own fields.
 */
#include "talvek/lottery/lottery_data.h"
#include "talvek/msg/lottery.h"
#include "talvek/msg/player_state.h"
#include "talvek/msg/premium.h"
#include "talvek/msg/random_shop.h"
#include "talvek/randomShop/random_shop_data.h"
#include "talvek/skill/skill_data.h"

// What the records of messages mean in terms of the design data.
namespace talvek {

std::shared_ptr<RewardData> SRewardInfo::getRewardData() const {
    if (strategyId.empty() || rewardDataId.empty()) return nullptr;
    return MonsterGroupManager::instance().readRewardData(strategyId, rewardDataId, type);
}

// Checks no ids, so the result is never null. Equal bounds fix the amount: a count of 5 gives 5 to
// 5.
std::shared_ptr<RewardData> SRewardInfo::describeItself(int32_t level) const {
    auto reward = std::make_shared<RewardData>();
    reward->id = rewardUUID;
    reward->type = type;
    reward->rewardID = rewardDataId;
    reward->level = level;
    reward->amountMin = reward->amountMax = count;
    return reward;
}

std::shared_ptr<RewardData> SPremiumInfo::getRewardData() const {
    return strategyId.empty() || rewardDataId.empty() ? nullptr : SBonusCardInfo::getRewardData();
}

// The ids only gate the result; no strategy is looked up, and count is not carried over.
std::shared_ptr<RewardData> SShopBuyInfo::getRewardData() const {
    if (strategyId.empty() || rewardDataId.empty()) return nullptr;
    auto reward = std::make_shared<RewardData>();
    reward->type = type;
    reward->rewardID = rewardDataId;
    reward->level = level;
    return reward;
}

std::shared_ptr<RewardData> SLotteryRewardInfo::getRewardData() const {
    if (strategyId.empty() || rewardDataId.empty()) return nullptr;
    return LotteryManager::instance().readRewardData(lotteryLibraryType_, strategyId, rewardDataId, type);
}

// Also null when the effect at dataIdx is not a BuffEffectData.
std::shared_ptr<const BuffEffectData> SBattleBuffEffect::buffEffectData() const {
    const auto skill = SkillManager::instance().readPassiveSkillData(skillDataId);
    return skill ? std::dynamic_pointer_cast<const BuffEffectData>(skill->readEffect(dataIdx)) : nullptr;
}

// Overwrites both counters with their maximum; only the cash one depends on vipLevel.
void SUserRansomShopInfo::init(int32_t vipLevel) {
    const auto& shop = RandomShopManager::instance();
    shopFreeResetTimes = shop.readMaxFreeResetTimes();
    shopCashResetTimes = shop.readMaxCashResetTimes(vipLevel);
}

}  // namespace talvek
