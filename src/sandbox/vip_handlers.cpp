/*
 * Raises a player's VIP level by the gold he has bought, and sells him the gifts of the ranks and
 * of the VIP shop. Both kinds of gift share one handler, which makes its checks before it counts
 * or grants anything. The level that the first part sets decides which ranks' gifts are open and
 * which shop the player sees.
 */
#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "sandbox/inpour.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/vip.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

namespace {

void raiseVipLevel(Player& player, std::int32_t) {
    auto& info = player.info();
    const std::int32_t levelBefore = info.vipLevel, refreshesBefore = player.vipAllowance().prayTime;
    // Keeps the highest rank reached, so the order of the table doesn't matter and the level never
    // falls. With ranks 1 and 2 at 100 and 500, 600 bought gives level 2.
    for (const auto& [level, rank] : VipManager::instance().readAllVipData()) {
        if (rank->totalCash <= goldBought(player)) info.vipLevel = std::max(info.vipLevel, level);
    }
    if (info.vipLevel == levelBefore) return;

    SResetVipLevel news;
    news.vipLevel = info.vipLevel;
    news.addRandomShopTime = player.vipAllowance().prayTime - refreshesBefore;
    // Only the growth is added: when the allowance rises from 3 to 5, a counter at 1 becomes 3 and
    // isn't reset to 5.
    info.randomShopData->shopCashResetTimes += news.addRandomShopTime;
    player.push(news);
}

SBuyVipDataResponse onBuyVipGift(Player& player, const CBuyVipDataRequest& request) {
    SBuyVipDataResponse answer;
    answer.dID = request.shopID;
    answer.isShop = request.isShop;
    const auto refusal = [&](SBuyVipDataResponse::Status status) {
        answer.status = status;
        return answer;
    };
    auto& info = player.info();
    const auto rank = request.isShop ? nullptr : VipManager::instance().readVipData(request.shopID);
    const auto& shop = lookUp(VipManager::instance().vipShopData, info.vipLevel);
    const auto gift = rank ? rank->giftData : request.isShop ? lookUp(shop, request.shopID) : nullptr;
    if (!gift || !gift->reward) return refusal(SBuyVipDataResponse::VIP_FAIL_OTHER);
    if (rank && rank->level > info.vipLevel) return refusal(SBuyVipDataResponse::VIP_FAIL_VIPLEVEL_ERROR);

    // A reference into the player's own counts, so the increment below is what records the
    // purchase.
    auto& bought =
        rank ? info.userVipLevelInfo[std::to_string(rank->level)] : info.VipResidueTime[request.shopID];
    // A rank's gift can be bought once, a shop gift CanBuyTime times: with 3, counts of 0 to 2
    // pass and 3 is refused.
    if (bought >= (rank ? 1 : gift->CanBuyTime)) return refusal(SBuyVipDataResponse::VIP_FAIL_BUYTIME_ERROR);
    // Paying comes last among the checks, so that no refusal can follow once the cash is taken.
    if (!player.pay(cash(gift->practicalCost))) return refusal(SBuyVipDataResponse::VIP_FAIL_CASH_ENOOUGH);

    answer.canBuyTime = ++bought;
    if (request.isShop) answer.vipLastBuyTime = info.vipLastBuyTime = player.server().clock.now();
    answer.rewardResult = player.grant(*gift->reward).userRewardInfo();
    // Read after payment and grant, so that it includes what both did to the balance.
    answer.cash = info.cash;
    answer.status = SBuyVipDataResponse::VIP_SUCCESS;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Vip, handlers) {
    handlers.on(&onBuyVipGift);
    handlers.at(Handlers::Gold::bought, &raiseVipLevel);
    // Clears the counts of shop gifts only; those of the ranks' gifts stay.
    handlers.at(Daily::vipShop, [](Player& player) { player.info().VipResidueTime.clear(); });
}

}  // namespace sandbox
