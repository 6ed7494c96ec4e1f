/*
 * Uses up treasure boxes and recovery items, and sells heroes for money. Using is a loop of single
 * uses, which stops at the first one that openBox or useRecoveryItem refuses; both check
 * everything before they take the item. A sale is checked as a whole before the first hero is
 * removed, so it happens entirely or not at all.
 */
#include <set>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_data.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/hero.h"
#include "talvek/msg/item.h"
#include "talvek/user/currency_limits.h"

// Using items and selling heroes.
namespace sandbox {

namespace {

using talvek::Constant;
using talvek::SHeroSellCardResponse;
using talvek::SItemUseResponse;

// Bounds the work of one request. A player with more items has to ask again.
constexpr std::int32_t mostUsesAtOnce = 999;

bool openBox(Player& player, const talvek::ItemTreasureBoxData& box, SItemUseResponse& answer) {
    // Goes through all that the box could hold, not what it will give, because the draw comes
    // after the payment and could bring any of it.
    for (const auto& line : talvek::contentsOf<talvek::RewardData>(box.randItems)) {
        if (Constant::comesAsCards(line->type) && player.isBagFull(line->type)) return false;
    }
    if (!player.pay(thing(box.type, box.id))) return false;
    for (std::int32_t gift = 0; gift < box.amount; ++gift) {
        const auto line = player.server().dice.draw<talvek::RewardData>(box.randItems);
        // A draw may yield nothing; the box is used up all the same.
        if (!line) continue;
        const auto found =
            player.grant(*line, Player::Amount::drawn).rewardInfo<talvek::SItemRewardCardInfo>({});
        found->level = line->level;
        answer.updatesBox.push_back(found);
    }
    return true;
}

// Energy from an item may rise above the maximum, but none is added from there on.
bool useRecoveryItem(Player& player, const talvek::ItemRecoveryData& item, SItemUseResponse& answer) {
    const auto gives = [&](std::int32_t type) { return talvek::lookUp(item.mapRecovery, type) > 0; };
    // An item that restores several things is refused as soon as one of these two is full. With a
    // maximum of 100, an item of 50 lifts 99 to 149, and the next use stops here.
    if (gives(Constant::CURRENCY_TYPE_ENERGY) && player.info().energy >= player.energyMax()) return false;
    if (gives(Constant::CURRENCY_TYPE_LOYALTY) && player.info().loyalty >= talvek::CurrencyLimits::loyalty)
        return false;
    if (!player.pay(thing(item.type, item.id))) return false;
    for (const auto& [currency, amount] : item.mapRecovery) {
        // The design data keys currencies by their number written as text.
        const std::int32_t type = std::atoi(currency.c_str());
        if (type == Constant::CURRENCY_TYPE_ENERGY) {
            player.info().energy += amount;
        } else {
            player.grant(thing(type, {}, amount));
        }
        // The amount after this use. Later uses overwrite it, so the client gets the final one.
        answer.updatesData[currency] = player.amountOf(type);
    }
    return true;
}

SItemUseResponse onUseItem(Player& player, const talvek::CItemUseRequest& request) {
    SItemUseResponse answer;
    answer.dataId = request.dataId;
    const auto& items = talvek::ItemManager::instance();
    const auto box = talvek::lookUp(items.mapTreasureBox, request.dataId);
    const auto recovery = talvek::lookUp(items.mapRecoveryItem, request.dataId);
    if (!box && !recovery) {
        answer.status = SItemUseResponse::INVALID_ITEM_ID;
        return answer;
    }
    const std::int32_t wanted = request.isUseAll ? mostUsesAtOnce : 1;
    std::int32_t used = 0;
    while (used < wanted &&
           (box ? openBox(player, *box, answer) : useRecoveryItem(player, *recovery, answer)))
        ++used;
    // One status for whatever stopped the first use, be it a missing item, a full bag or full
    // energy. If at least one use worked, the request counts as a success.
    if (used == 0) answer.status = SItemUseResponse::NUMBER_IS_NOT_ENOUGH;
    answer.materials[request.dataId] = player.amountOf(box ? box->type : recovery->type, request.dataId);
    return answer;
}

SHeroSellCardResponse::Status sellHeroes(Player& player, const std::vector<std::string>& ids) {
    // A hero named twice would be paid for twice but removed once.
    if (ids.empty() || std::set(ids.begin(), ids.end()).size() != ids.size())
        return SHeroSellCardResponse::FAIL_SELL_HERO_ID_ILLEGAL;
    // Wide enough for the sum over a long list.
    std::int64_t price = 0;
    for (const auto& id : ids) {
        const auto hero = player.hero(id);
        const auto design = hero ? talvek::HeroManager::instance().readHeroData(hero->dataId) : nullptr;
        if (!design) return SHeroSellCardResponse::FAIL_SELL_HERO_NOT_FOUND;
        if (player.isInAnyFormation(id)) return SHeroSellCardResponse::FAIL_SELL_HERO_IS_IN_SLOT;
        if (design->cardType == talvek::HeroData::CARDTYPE_NOT_OPERATE)
            return SHeroSellCardResponse::FAIL_SELL_HERO_OTHER_ERROR;
        price += design->salePrice(hero->lvCurr);
    }
    // Begins once the whole list has passed, since a removed card couldn't be given back by a
    // later refusal.
    for (const auto& id : ids) player.removeCard(id);
    player.grant(money(price));
    return SHeroSellCardResponse::SUCCESS;
}

SHeroSellCardResponse onSellHeroes(Player& player, const talvek::CHeroSellCard& request) {
    SHeroSellCardResponse answer;
    answer.status = sellHeroes(player, request.sellHeroIDList);
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Bag, handlers) {
    handlers.on(&onUseItem);
    handlers.on(&onSellHeroes);
}

}  // namespace sandbox
