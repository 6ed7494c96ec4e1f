/*
 * Sells energy and bag room for cash. The request's type picks an offer that ties together a
 * counter, its limit, a price and a field of the answer, so the same checks and bookkeeping serve
 * each kind of purchase; the energy counter starts afresh at the daily energy reset.
 */
#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/store.h"
#include "talvek/user/user_data.h"

namespace sandbox {

using namespace talvek;

namespace {

constexpr std::int32_t energyFromStore = 60;

void onStoreBuy(Player& player, const CStoreBuyRequest& request) {
    const auto refuse = [&](std::int32_t code) {
        SStoreBuyError refusal;
        refusal.code = code;
        player.send(refusal);
    };
    const UserData& rules = player.rules();
    auto& counters = *player.info().storeData;
    SStoreBuyResponse answer;
    struct Offer {
        // `bought` and `told` are references, so writing through them changes the player's counter
        // and the answer themselves.
        std::int32_t &bought, limit, price, &told;
    };
    // The offers by the request's type.
    const std::vector<Offer> offers{
        {counters.buyEnergyTimes, rules.energyBuyEveryDayTimes,
         lookUp(rules.energyBuyCostList, counters.buyEnergyTimes), answer.energyBuyTimes},
        {counters.buyHeroBagTimes, rules.heroListMaxCount, rules.heroListCost, answer.heroBagBuyTimes},
        {counters.buyEquipBagTimes, rules.equipListMaxBuyTimes, rules.equipListCost, answer.equipBagBuyTimes},
        {counters.buyArtOfWarBagTimes, rules.artOfWarBookListMaxBuyTimes, rules.artOfWarBookListCost,
         answer.artOfWarBookBagBuyTimes},
    };
    const auto* const offer = findIn(offers, request.type);
    if (!offer) return refuse(-1);
    if (offer->bought >= offer->limit) return refuse(SStoreBuyError::ERROR_NO_REAMIN_TIMES);
    if (!player.pay(cash(offer->price))) return refuse(SStoreBuyError::ERROR_CASH_NOT_ENOUGH);

    // Counted after the payment, so a refused purchase uses up nothing. The energy price was read
    // at the old count: with 2 bought, index 2 of the cost list is paid and both numbers become 3.
    offer->told = ++offer->bought;
    answer.cashChange = offer->price;
    if (request.type == CStoreBuyRequest::BUY_TYPE_ENERGY) {
        counters.lastBuyEnergyTime = player.server().clock.now();
        answer.energyChange = player.grant(energy(energyFromStore)).amount;
    }
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(Store, handlers) {
    handlers.on(&onStoreBuy);
    handlers.at(Daily::energy, [](Player& player) { player.info().storeData->buyEnergyTimes = 0; });
}

}  // namespace sandbox
