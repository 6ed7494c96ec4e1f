#include "sandbox/handlers.h"
#include "talvek/exchange/exchange_data.h"
#include "talvek/msg/exchange.h"

// The exchange shop.
namespace sandbox {
namespace {

using namespace talvek;

SExchangeResp onExchangeOffer(Player& player, const CExchangeRequest& request) {
    constexpr std::int32_t mostAtOnce = 999;
    SExchangeResp answer;
    answer.exDataId = request.exDataId;
    const auto offer = ExchangeManager::instance().readExchangeData(request.exDataId);
    if (!offer || !offer->reward) {
        answer.code = SExchangeResp::FAIL_INTERNAL_SERVER_ERROR;
        return answer;
    }
    while (request.exchangeAll && answer.exTimes < mostAtOnce &&
           player.canPay({offer->materials, answer.exTimes + 1}))
        ++answer.exTimes;
    const Price price(offer->materials, answer.exTimes);
    const Payment payment = player.pay(price);
    if (!payment) {
        answer.code = SExchangeResp::FAIL_NOT_ENOUGH_MATERIALS;
        return answer;
    }
    answer.removeUuids = payment.cardIdsByDesign;
    RewardData reward = *offer->reward;
    reward.amountMax *= answer.exTimes;
    answer.uuids = player.grant(reward).cardIds;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Exchange, handlers) {
    handlers.on(&onExchangeOffer);
}

}  // namespace sandbox
