/*
 * Answers a request for one or ten card draws. The handler checks the request and takes the price
 * for the whole set first; then it draws one random card per round, and with it one card from each
 * of the lottery's fixed libraries. What is drawn is granted at once and gathered in the answer,
 * which goes out after the last round. The count of draws since the last rare card is kept with
 * the player, so the chance carries over from one request to the next.
 */
#include <algorithm>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_data.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/msg/lottery.h"

// Card draws. The chance of a rare card is the one that the screen shows; it grows with the draws since the
// last rare one, and those are what the player's `lotteryTimes` count.
namespace sandbox {
namespace {

using namespace talvek;

void grantInto(std::vector<std::shared_ptr<SLotteryRewardInfo>>& drawn, Player& player,
               const std::string& libraryId, const std::shared_ptr<LotteryData>& card) {
    // Without a card nothing is granted, and the list gets no entry for this draw.
    if (!card) return;
    // An amount of 0 or less in the data still gives one card.
    auto reward = thing(card->type, card->rewardId, std::max(1, card->amount));
    reward.level = card->level;
    drawn.push_back(player.grant(reward).template rewardInfo<SLotteryRewardInfo>(libraryId));
    drawn.back()->level = card->level;
}

// An unknown library, or one without a list, gives an empty box, so callers needn't check for
// null. A known one gives its own box and not a copy, so nobody may change the result.
std::shared_ptr<RandomBox> boxOf(const auto& libraries, const std::string& libraryId) {
    const auto& library = lookUp(libraries, libraryId);
    return library && library->lotteryList ? library->lotteryList : std::make_shared<RandomBox>();
}

// What fits, or the whole box when nothing does.
std::shared_ptr<RandomBox> preferring(const std::shared_ptr<RandomBox>& all, auto fits) {
    // The chosen entries go into a new box, for the given one belongs to the design data. Entries
    // without a readable card are left out too.
    const auto some = std::make_shared<RandomBox>();
    std::ranges::copy_if(all->dataList, std::back_inserter(some->dataList), [&](const auto& entry) {
        const auto card = entry ? entry->data.template record<LotteryData>() : nullptr;
        return card && fits(*card);
    });
    return some->dataList.empty() ? all : some;
}

// Of any quality.
bool hasGeneral(const Player& player, const std::string& designId) {
    const std::string line = HeroManager::readHeroDataIdPrefix(designId);
    return std::ranges::any_of(player.info().allheros, [&](const auto& hero) {
        return hero && HeroManager::readHeroDataIdPrefix(hero->dataId) == line;
    });
}

// Gold brings generals whom the lord doesn't have, as long as there are any. The very first draw of a kind
// may have a library of its own, so that the tutorial brings a useful hero: one of the lord's own kingdom.
void drawNext(std::vector<std::shared_ptr<SLotteryRewardInfo>>& drawn, Player& player,
              const LotteryTypeData& lottery) {
    const auto& manager = LotteryManager::instance();
    // This has to be known before the next statement, which makes the entry whose absence marks a
    // first draw.
    const bool isFirst = !player.info().lotteryTimes.contains(lottery.id) &&
                         manager.firstLotteryLibraryMap.contains(lottery.id);
    auto& sinceRare = player.info().lotteryTimes[lottery.id];
    // The rate is a percentage, read for the count before this draw: after four draws without a
    // rare card it is read for 4, and the count becomes 5. A first draw rolls the dice as well but
    // is never rare.
    const bool isRare =
        player.server().dice.chance(lottery.readPurpleCardRate(sinceRare++) / 100.0) && !isFirst;
    if (isRare) sinceRare = 0;
    const std::string libraryId = isFirst  ? manager.firstLotteryLibraryMap.at(lottery.id).text()
                                  : isRare ? lottery.purpleCardLibraryID
                                           : lottery.normalLibraryID;
    auto box = boxOf(manager.randomLibraryMap, libraryId);
    if (!lottery.costsLoyalty())
        box = preferring(box, [&](const LotteryData& card) {
            return card.type == Constant::CARD_TYPE_HERO && !hasGeneral(player, card.rewardId);
        });
    // This narrows what the step above has left. A first draw for gold thus prefers new generals
    // of the lord's own kingdom, then new generals of any kingdom, then whatever the library has.
    if (isFirst) {
        box = preferring(box, [&](const LotteryData& card) {
            // A card whose id has no hero data doesn't fit.
            const auto hero = HeroManager::instance().readHeroData(card.rewardId);
            return hero && hero->alliance == player.info().alliance;
        });
    }
    grantInto(drawn, player, libraryId, player.server().dice.draw<LotteryData>(box));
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
    // These checks come before the payment, so a request refused here costs nothing.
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
        drawNext(answer.randomRewardList, player, *lottery);
        // The fixed libraries pay once per round: ten draws with two such libraries make up to
        // twenty fixed rewards.
        for (const std::string& library : lottery->fixedLibraryIdList)
            grantInto(answer.fixedRewardList, player, library,
                      player.server().dice.draw<LotteryData>(boxOf(manager.fixedLibraryMap, library)));
    }
    answer.lotteryTypeID = lottery->id;
    // The count after the last round: 0 if that one was rare, 3 if three draws have followed the
    // last rare card.
    answer.times = info.lotteryTimes[lottery->id];
    if (!lottery->costsLoyalty()) {
        answer.timesForBonus = request.times;
        // This count is another one than that of the player's info: it adds up the draws that
        // don't cost loyalty, and a rare card doesn't set it back.
        info.bonusData->lotteryTimes[lottery->id] += request.times;
    }
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(Lottery, handlers) {
    handlers.on(&onLottery);
}

}  // namespace sandbox
