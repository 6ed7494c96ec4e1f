/*
 * Works out how many sweeps the ticked hero stages allow and what cash they take. The constructor
 * turns each ticked stage into its sweeps, energy and price of extra tries; the getters add these
 * up and set them against the player's energy, energy cards and free sweeps. The stage figures and
 * the VIP allowance are fixed at construction, while the rest is read from the user at each call,
 * so a change of ticks or switches needs a new estimate.
 */
#include "talvek/battle/sweep/sweep_estimate.h"

#include <algorithm>

#include "talvek/battle/instance.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

bool hasTriesToSweep(const Instance& stage, int32_t vipLevel) {
    return stage.getCountRemining() > 0 || stage.userBuyActivityTimes < stage.getInstAddTime(vipLevel);
}

SweepEstimate::SweepEstimate(User& user, const std::string& chapterId, int32_t legendBoxSweeps)
    : user_(user), freeSweeps_(legendBoxSweeps) {
    const auto& vip = VipManager::instance();
    if (const auto allowance = vip.readAddTime(user.vipLevel)) {
        freeSweeps_ += allowance->sweepCount;
        extraSweepCost_ = allowance->sweepExtraCost;
    }
    for (const auto& [chapter, ticked] : user.sweepData.instanceIds) {
        if (chapter.empty() || (!chapterId.empty() && chapter != chapterId)) continue;
        for (const std::string& id : ticked) {
            const auto stage =
                id.empty() ? nullptr : user.readInstance(chapter, id, InstanceManager::INSTANCE_TYPE_HERO);
            // estimate() dereferences the design data, so a stage without it has to be left out
            // here.
            if (stage && stage->getDesignData()) stages_.push_back(estimate(*stage));
        }
    }
}

// With 2 tries left, 3 VIP tries of which 1 is bought, 6 energy and 10 cash a try, and the buying
// switch on, this gives 5 sweeps, 30 energy and 30 cash.
SweepEstimate::Stage SweepEstimate::estimate(const Instance& stage) const {
    const auto design = stage.getDesignData();
    const int32_t vipTries = stage.getInstAddTime(user_.vipLevel);
    const bool buys = user_.sweepData.isBuyExtraInstanceTime && stage.userBuyActivityTimes < vipTries;
    const int32_t bought = buys ? vipTries : 0;
    const int32_t sweeps = stage.getCountRemining() + bought;
    return {.sweeps = sweeps,
            .energy = hasTriesToSweep(stage, user_.vipLevel)
                          ? toInteger(double(design->energyRequired) * sweeps)
                          : 0,
            .triesCash = toInteger(double(design->activityTimeCost) * bought)};
}

int32_t SweepEstimate::sum(int32_t Stage::* amount) const {
    double total = 0;
    for (const Stage& stage : stages_) total += stage.*amount;
    return toInteger(total);
}

int32_t SweepEstimate::userSelectInstListSweepTime() const {
    return sum(&Stage::sweeps);
}

int32_t SweepEstimate::freeSweepsLeft() const {
    return std::max(0, freeSweeps_ - user_.sweepInstanceCount);
}

int32_t SweepEstimate::totalCash() const {
    return toInteger(double(buyEnergyCost(needBuyEnergyValue())) + needSweepInstExtraTime() +
                     sum(&Stage::triesCash));
}

// May be negative when the player has more than enough; buyEnergyCost() then buys nothing.
int32_t SweepEstimate::needBuyEnergyValue() const {
    if (!user_.sweepData.isBuyEnergy) return 0;
    const int32_t inCards = user_.sweepData.isUseEnergyCard ? user_.usableItems.readUserEnergyCardValue() : 0;
    return sum(&Stage::energy) - user_.energy() - inCards;
}

// Each purchase stands for a full bar. Those beyond the day's limit add nothing.
int32_t SweepEstimate::buyEnergyCost(int32_t energy) const {
    const auto rules = user_.userData();
    if (!rules) return 0;
    int32_t cash = 0;
    // The price depends on how many purchases were made today. Lacking 150 with a bar of 100 and
    // one purchase made, it adds the prices at 1 and 2.
    for (int32_t made = user_.storeData.buyEnergyTimes; energy > 0 && made < rules->energyBuyEveryDayTimes;
         ++made) {
        cash += lookUp(rules->energyBuyCostList, made);
        energy -= user_.energyMax();
    }
    return cash;
}

int32_t SweepEstimate::needSweepInstExtraTime() const {
    const int32_t free = freeSweepsLeft(), paid = userSelectInstListSweepTime() - free;
    // 12 sweeps with 5 free ones at 2 cash cost 14; 3 sweeps with 5 free would give -2 and cost
    // nothing.
    return free > 0 && paid < 0 ? 0 : toInteger(double(paid) * extraSweepCost_);
}

}  // namespace talvek
