/*
 * Builds what the VIP screen shows of levels and gifts out of the design data and one player's
 * record. Both views take their gifts from describeGift. The level view then adds whether its gift
 * is bought, and the shop view how many purchases are left.
 */
#include "talvek/vip/vip_views.h"

#include <algorithm>

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/collation.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/game_util.h"
#include "talvek/user/user.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

namespace {

VIPShopUiData describeGift(const User& user, const std::string& id, const VipShopGiftData& gift) {
    VIPShopUiData view;
    view.id = id;
    // The reward's card comes first, because the gift's own name and description then replace
    // those of the reward.
    if (gift.reward) view.cardData = gift.reward->readShareCardData();
    view.cardData.name = gift.name;
    view.cardData.description = gift.describe;
    view.price = gift.practicalCost;
    // The player's last gold shows a red price, and buys all the same.
    view.cashIsEnough = user.cash() > gift.practicalCost;
    return view;
}

}  // namespace

VIPLevelUiData getVipLevelUiData(const User& user, const VipRankData& rank) {
    VIPLevelUiData view;
    view.lv = rank.level;
    view.lvCurr = user.vipLevel;
    view.name = rank.name;
    view.clipFile = GameUtil::pageFile("vip", rank.discribe);
    if (rank.giftData) view.privilegedItemData = describeGift(user, rank.id, *rank.giftData);
    // Set after describeGift, whose result replaces the whole item and would wipe the flag.
    view.privilegedItemData.isBuy = lookUp(user.userVipLevelInfo, rank.level) != 0;
    return view;
}

std::vector<VIPShopUiData> getVipShopUiData(const User& user) {
    std::vector<VIPShopUiData> views;
    for (const auto& [id, gift] : lookUp(VipManager::instance().vipShopData, user.vipLevel)) {
        if (!gift) continue;
        const std::int32_t bought = boundedCount(lookUp(user.vipResidueTime, id));
        views.push_back(describeGift(user, id, *gift));
        // A limit of 5 with 3 bought leaves 2. Where more were bought than the limit allows, the
        // view shows 0.
        views.back().lastBuyTimes = std::max(boundedCount(gift->CanBuyTime) - bought, 0);
    }
    std::ranges::sort(views,
                      [](const auto& one, const auto& other) { return compareTexts(one.id, other.id) < 0; });
    return views;
}

}  // namespace talvek
