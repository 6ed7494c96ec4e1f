/*
 * Runs a shop whose goods are drawn from libraries and change when the player resets it, either
 * free after a wait or for cash. Login and midnight bring the player's shop up to date, and login
 * also gives a new player the first goods. A reset draws a new list by the player's level, and a
 * purchase empties the slot it was made from. These steps share the shop data in the player's
 * info, which login creates, so it has to come before a purchase.
 */
#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/msg/random_shop.h"
#include "talvek/randomShop/random_shop_data.h"

// The mystery shop. Its day begins at midnight, not at the hour of the server's other days.
namespace sandbox {
namespace {

using namespace talvek;
using ShopSlots = std::vector<std::shared_ptr<SShopSlotInfo>>;

// Makes the shop if there is none and starts its day anew if the last reset of either kind was
// before midnight: one at 23:50 yesterday leads to init, one at 00:10 today doesn't. Until the
// day's first reset, init runs at every call.
SUserRansomShopInfo& todaysShop(Player& player) {
    auto& shop = player.info().randomShopData;
    if (!shop) shop = std::make_shared<SUserRansomShopInfo>();
    if (std::max(shop->lastFreeResetTime, shop->lastCashResetTime) < player.server().clock.todayAt(0))
        shop->init(player.info().vipLevel);
    return *shop;
}

// Sold slots are null and are passed over, so goods that have been bought are no longer found.
auto findGoods(ShopSlots& slots, const std::string& libraryId, const std::string& goodsId) {
    return std::ranges::find_if(slots, [&](const auto& slot) {
        return slot && slot->libraryId == libraryId && slot->goodsId == goodsId;
    });
}

// One place for each library. No goods stand twice, for a purchase names the goods and not their place.
ShopSlots drawGoods(const std::vector<std::string>& libraryIds, Dice& dice) {
    ShopSlots slots;
    for (const std::string& libraryId : libraryIds) {
        std::shared_ptr<SShopSlotInfo> slot;
        const auto library = RandomShopManager::instance().readShopLibrary(libraryId);
        // A library may be listed more than once, so one candidate might not do. With six
        // libraries, six are drawn for each place, and the first that isn't on show yet is taken.
        const auto places = std::int32_t(libraryIds.size());
        for (const Value& drawn :
             library && library->dataList ? dice.draw(*library->dataList, places) : std::vector<Value>()) {
            const auto goods = drawn.record<ShopData>();
            if (!goods || findGoods(slots, libraryId, goods->id) != slots.end()) continue;
            slot = std::make_shared<SShopSlotInfo>();
            slot->libraryId = libraryId;
            slot->goodsId = goods->id;
            // The slot isn't in the list yet, so the size is the index it is about to get.
            slot->uiPos = std::int32_t(slots.size());
            break;
        }
        // Null if no goods were found. The empty place is kept, so the positions of the later
        // slots still match their indices.
        slots.push_back(slot);
    }
    return slots;
}

// Everybody begins with the same goods.
void openShop(Player& player) {
    auto& shop = todaysShop(player);
    const auto rule = RandomShopManager::instance().readRule();
    // Without a rule the player stays marked as new, and the next login tries again.
    if (!shop.newUser || !rule) return;
    // Dice of its own with a fixed seed: the same list comes out for each player, and the server's
    // dice aren't moved on by it.
    Dice sameForAll(1);
    shop.dataList = drawGoods(rule->newUserLibraryList, sameForAll);
    shop.newUser = false;
}

void refuseInShop(Player& player, std::int32_t code) {
    SShopError error;
    error.code = code;
    player.send(error);
}

void onShopReset(Player& player, const CShopResetRequest& request) {
    const auto& manager = RandomShopManager::instance();
    const auto rule = manager.readRule();
    const auto& info = player.info();
    const double now = player.server().clock.now();
    auto& shop = todaysShop(player);
    const bool isFree = request.type == CShopResetRequest::TYPE_FREE;
    // A reference, so that the count taken down after the payment is the one in the shop.
    auto& left = isFree ? shop.shopFreeResetTimes : shop.shopCashResetTimes;
    if (!rule || left <= 0) return refuseInShop(player, SShopError::ERROR_TYPE_NO_REMAIN_TIMES);
    // Only free resets have to wait: with a period of 30, one at 12:00 rules out the next until
    // 12:30.
    if (isFree && now - shop.lastFreeResetTime < rule->period * ServerClock::minute)
        return refuseInShop(player, SShopError::ERROR_TYPE_PERIOD_CD);
    SShopResetResponse answer;
    // The price goes by which cash reset of the day this is. With five allowed and five left it is
    // the first, with three left the third, so it must be read before the count goes down.
    if (!isFree)
        answer.cash = manager.readResetConsume(manager.readMaxCashResetTimes(info.vipLevel) - left + 1);
    if (!player.pay(cash(answer.cash))) return refuseInShop(player, SShopError::ERROR_TYPE_CASH_NOT_ENOUGH);

    --left;
    (isFree ? shop.lastFreeResetTime : shop.lastCashResetTime) = now;
    // Both ends of a band belong to it. The draw comes after the payment, so a refused reset
    // leaves the goods as they were.
    for (const auto& [name, band] : manager.userLevelToLibrary) {
        if (!band || info.level < band->minLevel || info.level > band->maxLevel) continue;
        shop.dataList =
            drawGoods(isFree ? band->freeLibraryList : band->cashLibraryList, player.server().dice);
    }
    answer.shopFreeResetTimes = shop.shopFreeResetTimes;
    answer.shopCashResetTimes = shop.shopCashResetTimes;
    answer.lastFreeResetTime = shop.lastFreeResetTime;
    answer.lastCashResetTime = shop.lastCashResetTime;
    answer.goodsList = shop.dataList;
    player.send(answer);
}

void onShopBuy(Player& player, const CShopBuyRequest& request) {
    auto& slots = player.info().randomShopData->dataList;
    const auto slot = findGoods(slots, request.library, request.goodsId);
    const auto goods = RandomShopManager::instance().readShopData(request.library, request.goodsId);
    // Goods that are sold, were replaced by a reset or are unknown to the design data get the same
    // refusal.
    if (slot == slots.end() || !goods) return refuseInShop(player, SShopError::ERROR_TYPE_RE_BUY);

    SShopBuyResponse answer;
    const RewardData price = goods->readPrice();
    // Pairs the answer's field for the currency with the error for a lack of it, so the payment
    // below is written once. Anything but money and loyalty counts as cash.
    const auto [paid, shortage] = price.type == Constant::CURRENCY_TYPE_MONEY
                                      ? std::pair{&answer.money, SShopError::ERROR_TYPE_MONEY_NOT_ENOUGH}
                                  : price.type == Constant::CURRENCY_TYPE_LOYALTY
                                      ? std::pair{&answer.loyalty, SShopError::ERROR_TYPE_LOYALTY_NOT_ENOUGH}
                                      : std::pair{&answer.cash, SShopError::ERROR_TYPE_CASH_NOT_ENOUGH};
    if (!player.pay(price)) return refuseInShop(player, shortage);
    *paid = price.amountMax;

    auto reward = thing(goods->type, goods->id, goods->amount);
    reward.level = goods->level;
    answer.goodsInfo = player.grant(reward).rewardInfo<SShopBuyInfo>(request.library);
    answer.goodsInfo->level = goods->level;
    // The position must be read before the slot is emptied on the next line.
    answer.uiPos = (*slot)->uiPos;
    *slot = nullptr;
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(MysteryShop, handlers) {
    handlers.on(&onShopReset);
    handlers.on(&onShopBuy);
    handlers.at(Handlers::Moment::login, &openShop);
    // Called for its effect alone: it starts the new day for a player at midnight, without waiting
    // for a request.
    handlers.at(Daily::midnight, [](Player& player) { todaysShop(player); });
}

}  // namespace sandbox
