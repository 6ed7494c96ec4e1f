/*
 * Reads prices, refresh allowances and goods from the shop's design data, and fills the player's
 * shop state. The allowance readers go through `readRule` and answer 0 when there is no rule.
 * `ShopDynamicData::init` takes its counters from them for a new day, while `initByMsg` takes over
 * the counters, times and goods that the server sends.
 */
#include "talvek/randomShop/random_shop_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/player_state.h"
#include "talvek/randomShop/shop_dynamic_data.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

// Tests the prices in the same order as `readConsumeValue`; if the two differed, one currency
// would be paired with another's amount. Loyalty 50 with cash 10 costs 50 loyalty.
int32_t ShopData::readConsumeType() const {
    return priceMoney > 0 ? MONEY : priceLoyalty > 0 ? LOYALTY : CASH;
}

int32_t ShopData::readConsumeValue() const {
    return priceMoney > 0 ? priceMoney : priceLoyalty > 0 ? priceLoyalty : priceCash;
}

RewardData ShopData::readPrice() const {
    RewardData price;
    price.type = readConsumeType() == MONEY     ? Constant::CURRENCY_TYPE_MONEY
                 : readConsumeType() == LOYALTY ? Constant::CURRENCY_TYPE_LOYALTY
                                                : Constant::CURRENCY_TYPE_CASH;
    // Equal bounds make the price a fixed amount, so a caller may read either one.
    price.amountMin = price.amountMax = readConsumeValue();
    return price;
}

std::shared_ptr<const RandomRule> RandomShopManager::readRule() const {
    // Should there be several rules, the one whose key sorts last as text counts.
    return randomRule.empty() ? nullptr : randomRule.rbegin()->second;
}

int32_t RandomShopManager::readMaxFreeResetTimes() const {
    const auto rule = readRule();
    return rule ? rule->maxFreeResetTimes : 0;
}

int32_t RandomShopManager::readMaxCashResetTimes(int32_t vipLevel) const {
    if (!readRule()) return 0;
    const auto vip = VipManager::instance().addVipTime(vipLevel);
    // A rule with 2 paid refreshes and a VIP level with 3 more give 5; a negative extra counts as
    // 0.
    return readMaxResetTimes() + (vip ? std::max(0, vip->prayTime) : 0);
}

int32_t RandomShopManager::readMaxResetTimes() const {
    const auto rule = readRule();
    return rule ? rule->maxCashResetTimes : 0;
}

int32_t RandomShopManager::readResetConsume(int32_t ordinal) const {
    const auto rule = readRule();
    return rule ? lookUp(rule->periodResetConsume, ordinal) : 0;
}

std::shared_ptr<const ShopData> RandomShopManager::readShopData(std::string_view libraryId,
                                                                std::string_view goodsId) const {
    const auto library = readShopLibrary(libraryId);
    return library ? findInBox<ShopData>(library->dataList, goodsId) : nullptr;
}

void ShopSlotData::initByMsg(const SShopSlotInfo& info) {
    libraryId = info.libraryId;
    goodsId = info.goodsId;
    purchased = info.purchased;
    uiPos = info.uiPos;
}

void ShopDynamicData::init(int32_t vipLevel) {
    // Only the counters are renewed. The goods on offer and the times of the last refreshes stay
    // as they are.
    shopFreeResetTimes = RandomShopManager::instance().readMaxFreeResetTimes();
    shopCashResetTimes = RandomShopManager::instance().readMaxCashResetTimes(vipLevel);
}

void ShopDynamicData::initByMsg(const SUserRansomShopInfo& info) {
    constexpr int32_t most = 100;  // far more than any screen has places
    newUser = info.newUser;
    shopFreeResetTimes = info.shopFreeResetTimes;
    shopCashResetTimes = info.shopCashResetTimes;
    lastFreeResetTime = info.lastFreeResetTime;
    lastCashResetTime = info.lastCashResetTime;
    dataList.clear();
    for (const auto& slot : info.dataList) {
        if (!slot) {
            // A null slot takes the next place at the end, so the order of the message matters
            // here.
            dataList.emplace_back();
        } else if (slot->uiPos < 0 || slot->uiPos >= most) {
            Utility::warn(*this, "No place " + std::to_string(slot->uiPos));
        } else {
            const auto place = static_cast<std::size_t>(slot->uiPos);
            // The list only grows, and skipped places stay null: position 2 in an empty list makes
            // three places, the first two empty. The limit checked above bounds this growth.
            dataList.resize(std::max(dataList.size(), place + 1));
            dataList[place] = std::make_shared<ShopSlotData>();
            dataList[place]->initByMsg(*slot);
        }
    }
}

}  // namespace talvek
