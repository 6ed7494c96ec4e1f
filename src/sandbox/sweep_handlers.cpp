/*
 * Runs a sweep request from end to end and keeps the player's options for it. onSweepTick and
 * onSweepSwitch edit the saved options; a Sweep reads them while it pays for one try after another
 * and gathers what the wins bring. Costs and kept drops reach the player's record at once, whereas
 * money and experience add up in the answer and are granted after the last try.
 */
#include <algorithm>

#include "sandbox/campaign.h"
#include "sandbox/game_server.h"
#include "sandbox/inpour.h"
#include "sandbox/reinforcements.h"
#include "sandbox/team.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_data.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/battle.h"
#include "talvek/user/user_data.h"
#include "talvek/vip/vip_data.h"

// The sweep: the ticked five-star stages of the hero campaign are won once for each try, until something runs
// out. Experience comes at the end, so that a new level's energy doesn't upset the client's estimate.
namespace sandbox {

using namespace talvek;

namespace {

// Creates the options at the first use, so callers can rely on a reference into the player's own
// record and edit it in place.
SUserBattleSweepOptionData& sweepOptionsOf(const Player& player) {
    auto& options = player.info().sweepData;
    if (!options) options = std::make_shared<SUserBattleSweepOptionData>();
    return *options;
}

// Asked when a stage is ticked and again when it is swept, so a saved tick whose stage doesn't
// qualify at that moment is passed over.
std::optional<OpenStage> findSweepStage(Player& player, const std::string& chapterId, const std::string& id) {
    constexpr int32_t allStars = 5;
    const auto stage = OpenStage::find(player, InstanceManager::INSTANCE_TYPE_HERO, chapterId, id);
    return stage && stage->progress->rank == allStars ? stage : std::nullopt;
}

// Serves a single request: the totals add up in `answer_`, so a second run on the same object
// would start from the first one's sums.
class Sweep {
  public:
    using Answer = SBattleSweepChapterResponse;

    explicit Sweep(Player& player)
        : player_(player), info_(player.info()), options_(sweepOptionsOf(player)) {}

    Answer run(const CBattleSweepChapterRequest& request) {
        const bool isAllowed =
            info_.vipLevel >= VipManager::instance().openSweepVipLevel || hasLegendBox(player_);
        answer_.status = isAllowed ? sweepTicked(request) : Answer::FAIL_OTHER;
        // Read before the experience is granted below, so energy that comes with a new level isn't
        // in this figure.
        answer_.energy = info_.energy;
        answer_.userCash = info_.cash;
        answer_.userBuyEnergyTime = info_.storeData->buyEnergyTimes;
        answer_.userSweepCount = info_.sweepInstanceCount;
        answer_.sweepInstTimes = info_.userSweepInstTime;
        // Reached after a failure too: when the cash runs out at the fourth try, the first three
        // still bring their money and experience.
        player_.grant(money(answer_.userMoney));
        answer_.experience = player_.gainExperience(answer_.experience);
        return answer_;
    }

  private:
    // The first try that can't be paid for ends the whole sweep with its status, not just the
    // stage at hand.
    Answer::Status sweepTicked(const CBattleSweepChapterRequest& request) {
        for (const auto& [chapterId, ticked] : options_.instanceIds) {
            if (!request.allInstanceSweep && chapterId != request.chapterId) continue;
            for (const std::string& id : ticked) {
                const auto stage = findSweepStage(player_, chapterId, id);
                while (stage && (stage->triesLeft() > 0 || mayBuyTry(*stage))) {
                    if (const auto status = payForTry(*stage); status != Answer::SWEEP_SUCCESS) return status;
                    win(*stage->design);
                    // The answer carries the stage's total of used tries, not the number that this
                    // sweep added; each win overwrites the one before.
                    answer_.instCountUsed[chapterId][id] = ++stage->progress->countUsed;
                    answer_.instanceTimeChange[chapterId][id] = stage->progress->userBuyActivityTime;
                }
            }
        }
        return Answer::SWEEP_SUCCESS;
    }

    // Only the tries that the VIP level adds can be bought.
    bool mayBuyTry(const OpenStage& stage) const {
        // With a maxBuyActivityTime of 2, the sweep buys while 3 or more purchases are left and
        // leaves the last 2 to the player.
        return options_.isBuyExtraInstanceTime &&
               stage.purchasesLeft(player_) > stage.design->maxBuyActivityTime;
    }

    int32_t sweepFee() const {
        const auto allowance = VipManager::instance().readAddTime(info_.vipLevel);
        if (!allowance) return 0;
        const auto& box = InpourManager::instance().legendBox;
        // With 10 sweeps from the VIP level and 5 from the legend box, counts 0 to 14 are free and
        // the sixteenth sweep costs the extra price.
        const int32_t free =
            allowance->sweepCount + (box && hasLegendBox(player_) ? box->sweetBattleIncreaseTimes : 0);
        return info_.sweepInstanceCount < free ? 0 : allowance->sweepExtraCost;
    }

    // The fee is settled first and kept back while energy is bought, so the cash for it is still
    // there when the try is paid. Cards used and energy bought stay with the player even if a
    // later step fails.
    Answer::Status payForTry(const OpenStage& stage) {
        if (player_.isBagFull(Constant::CARD_TYPE_HERO)) return Answer::FAIL_SWEEP_HERO_BAG_FULL;
        const bool buysTry = stage.triesLeft() <= 0;
        const int32_t fee = sweepFee() + (buysTry ? stage.design->activityTimeCost : 0);
        if (info_.cash < fee) return Answer::FAIL_SWEEP_CASH_NOT_ENOUGH;
        // Each pass uses a card, buys energy or returns, and one pass may not be enough. Cards
        // come first, because they cost no cash.
        while (info_.energy < stage.design->energyRequired) {
            if (options_.isUseEnergyCard && useEnergyCard()) continue;
            if (const auto status = buyEnergy(fee); status != Answer::SWEEP_SUCCESS) return status;
        }
        player_.pay({cash(fee), energy(stage.design->energyRequired)});
        if (buysTry) ++stage.progress->userBuyActivityTime;
        ++info_.sweepInstanceCount;
        info_.userSweepInstTime = player_.server().clock.now();
        return Answer::SWEEP_SUCCESS;
    }

    // The answer has no place for used items: the client learns of them at the next login.
    bool useEnergyCard() {
        for (const auto& [id, item] : ItemManager::instance().mapRecoveryItem) {
            const int32_t gain = lookUp(item->mapRecovery, Constant::CURRENCY_TYPE_ENERGY);
            // Paying is also the test of whether the player has the item. The gain is checked
            // first, so an item that gives no energy is never taken.
            if (gain <= 0 || !player_.pay(thing(item->type, item->id))) continue;
            info_.energy += gain;
            return true;
        }
        return false;
    }

    // The counter is the one that the store uses, so both draw on the same daily limit. With a
    // price of 20 and a fee of 12 to keep, 31 cash is refused and 32 is enough.
    Answer::Status buyEnergy(int32_t cashToKeep) {
        auto& store = *info_.storeData;
        if (!options_.isBuyEnergy || store.buyEnergyTimes >= player_.rules().energyBuyEveryDayTimes)
            return Answer::FAIL_SWEEP_ENERGY_NOT_ENOUGH;
        const int32_t price = lookUp(player_.rules().energyBuyCostList, store.buyEnergyTimes);
        if (info_.cash < price + cashToKeep) return Answer::FAIL_SWEEP_CASH_NOT_ENOUGH;
        player_.pay(cash(price));
        ++store.buyEnergyTimes;
        store.lastBuyEnergyTime = player_.server().clock.now();
        info_.energy += player_.energyMax();
        return Answer::SWEEP_SUCCESS;
    }

    // Nothing is fought: the drops of all waves are collected as if every monster had fallen. The
    // waves end at the first number without a group.
    void win(const InstanceData& design) {
        answer_.userMoney += design.rewardMoney;
        answer_.experience += design.rewardExp;
        for (int32_t wave = 0; const auto group = design.readMonsterGroupData(wave); ++wave) {
            // Needs a name of its own: carryDrops returns a reference to it, and the loop below
            // runs over its fighters.
            Team monsters = Team::ofMonsters(*group);
            for (const auto& monster : monsters.carryDrops(*group, player_.server()).fighters) {
                if (monster && monster->drop) collect(monster->drop);
            }
        }
    }

    // Soldiers are the cards that "sell all" would take.
    void collect(const std::shared_ptr<SRewardInfo>& drop) {
        const auto line = drop->getRewardData();
        const auto hero = line && line->type == Constant::CARD_TYPE_HERO
                              ? HeroManager::instance().readHeroData(line->rewardID)
                              : nullptr;
        const bool isSoldier = hero && (hero->cardType == HeroData::CARDTYPE_AUTOSELECT ||
                                        hero->cardType == HeroData::CARDTYPE_MONEY);
        answer_.allRewards[isSoldier ? "soldiers" : "other"].push_back(drop);
        // A sold soldier still appears among the rewards, but its price goes to the money instead
        // of the card to the player. A level below 1 is priced as 1, so 3 cards at 50 each add
        // 150.
        if (isSoldier && options_.isSellBatmanCard) {
            answer_.userMoney += hero->salePrice(std::max(1, line->level)) * drop->count;
        } else {
            player_.grant(*drop);
        }
    }

    Player& player_;
    SUserInfo& info_;
    const SUserBattleSweepOptionData& options_;
    Answer answer_;
};

SBattleSweepChapterResponse onSweep(Player& player, const CBattleSweepChapterRequest& request) {
    const int32_t levelBefore = player.info().level;
    const auto answer = Sweep(player).run(request);
    // The experience was granted inside run, so the level can be compared only now.
    if (player.info().level > levelBefore) renewOutgrownOffers(player);
    return answer;
}

void onSweepTick(Player& player, const CBattleSweepInstanceSelect& tick) {
    auto& chapters = sweepOptionsOf(player).instanceIds;
    auto& ticked = chapters[tick.chapterId];
    // Taking the id out first keeps it from standing in the list twice. A tick for a stage that
    // doesn't qualify therefore works like an untick.
    std::erase(ticked, tick.instanceId);
    if (tick.isSelected && findSweepStage(player, tick.chapterId, tick.instanceId))
        ticked.push_back(tick.instanceId);
    // The lookup above may have created an empty entry; without this, chapters with no ticks would
    // pile up in the options.
    if (ticked.empty()) chapters.erase(tick.chapterId);
}

void onSweepSwitch(Player& player, const CBattleSweepPanelItemChanged& change) {
    auto& options = sweepOptionsOf(player);
    // The order is part of the protocol, since the client's type is the index: 0 is the energy
    // card and 3 the extra tries. An unknown type changes nothing.
    const std::vector switches{&options.isUseEnergyCard, &options.isSellBatmanCard, &options.isBuyEnergy,
                               &options.isBuyExtraInstanceTime};
    if (bool* const option = lookUp(switches, change.type)) *option = change.status;
}

}  // namespace

SANDBOX_FEATURE(Sweeps, handlers) {
    handlers.on(&onSweep);
    handlers.on(&onSweepTick);
    handlers.on(&onSweepSwitch);
    handlers.at(Daily::sweeps, [](Player& player) {
        player.info().sweepInstanceCount = 0;
        player.info().userSweepInstTime = 0;
    });
}

}  // namespace sandbox
