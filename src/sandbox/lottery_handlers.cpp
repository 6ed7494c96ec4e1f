#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/core/util/look_up.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/msg/lottery.h"

// Card draws. The chance of a rare card is the one that the screen shows; it grows with the draws since the
// last rare one, and those are what the player's `lotteryTimes` count.
namespace sandbox {
namespace {

using namespace talvek;

void drawInto(std::vector<std::shared_ptr<SLotteryRewardInfo>>& drawn, Player& player,
              const std::string& libraryId, const auto& libraries) {
    const auto& library = lookUp(libraries, libraryId);
    const auto card = library ? player.server().dice.draw<LotteryData>(library->lotteryList) : nullptr;
    if (!card) return;
    auto reward = thing(card->type, card->rewardId, std::max(1, card->amount));
    reward.level = card->level;
    drawn.push_back(player.grant(reward).template rewardInfo<SLotteryRewardInfo>(libraryId));
    drawn.back()->level = card->level;
}

// The very first draw of a kind may have a library of its own, so that the tutorial brings a useful hero.
std::string nextLibrary(Player& player, const LotteryTypeData& lottery) {
    const bool isFirst = !player.info().lotteryTimes.contains(lottery.id);
    auto& sinceRare = player.info().lotteryTimes[lottery.id];
    const bool isRare = player.server().dice.chance(lottery.readPurpleCardRate(sinceRare++) / 100.0);
    const auto& first = LotteryManager::instance().firstLotteryLibraryMap;
    if (isFirst && first.contains(lottery.id)) return first.at(lottery.id).text();
    if (!isRare) return lottery.normalLibraryID;
    sinceRare = 0;
    return lottery.purpleCardLibraryID;
}

void onLottery(Player& player, const CLotteryRequest& request) {
    const auto refuse = [&](std::int32_t code) {
        SLotteryErrorCode error;
        error.code = code;
        player.send(error);
    };
    constexpr std::int32_t otherFailure = -3;
    const auto& manager = LotteryManager::instance();
    const auto lottery = manager.readLotteryTypeDataByID(request.typeID);
    if (!lottery || (request.times != 1 && request.times != 10) || player.isBagFull(Constant::CARD_TYPE_HERO))
        return refuse(otherFailure);
    const std::int32_t price = lottery->readTotalConsumeAmount(request.times);
    if (!player.pay(lottery->costsLoyalty() ? loyalty(price) : cash(price))) {
        return refuse(lottery->costsLoyalty() ? SLotteryErrorCode::LOYALTY_NOT_ENOUGH
                                              : SLotteryErrorCode::CASH_NOT_ENOUGH);
    }

    auto& info = player.info();
    SLotteryResponse answer;
    answer.cash = info.cash;
    answer.loyalty = info.loyalty;
    for (std::int32_t draw = 0; draw < request.times; ++draw) {
        drawInto(answer.randomRewardList, player, nextLibrary(player, *lottery), manager.randomLibraryMap);
        for (const std::string& library : lottery->fixedLibraryIdList)
            drawInto(answer.fixedRewardList, player, library, manager.fixedLibraryMap);
    }
    answer.lotteryTypeID = lottery->id;
    answer.times = info.lotteryTimes[lottery->id];
    if (!lottery->costsLoyalty()) {
        answer.timesForBonus = request.times;
        info.bonusData->lotteryTimes[lottery->id] += request.times;
    }
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(Lottery, handlers) {
    handlers.on(&onLottery);
}

}  // namespace sandbox
