/*
 * Runs the mystery shop's screen: it draws the goods and both refresh allowances, sends the
 * player's wishes to the server and applies the answers. The state is kept in
 * `User::randomShopData`; the request methods here only check it and send, and the answers change
 * it. The drawing methods read that state anew each time and do nothing when the screen isn't
 * kept. A timer that fires once and is registered again on each tick moves the countdown to the
 * next free refresh.
 */
#include "talvek/randomShop/random_shop_module.h"

#include <cmath>

#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/bounded.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/item/item_module.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/random_shop.h"
#include "talvek/randomShop/random_shop_data.h"
#include "talvek/shareCard/share_card_data_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/mall/panel_mystery_shop.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(RandomShopModule)

namespace {

// A code that isn't listed here is shown with the internal error text by `onOperationError`.
const std::map<std::int32_t, std::string_view> shopRefusals{
    {SShopError::ERROR_TYPE_NO_REMAIN_TIMES, StringTable::RANDOM_SHOP_ERROR_LACK_OF_TIMES},
    {SShopError::ERROR_TYPE_MONEY_NOT_ENOUGH, StringTable::RANDOM_SHOP_ERROR_LACK_OF_MONEY},
    {SShopError::ERROR_TYPE_LOYALTY_NOT_ENOUGH, StringTable::RANDOM_SHOP_ERROR_LACK_OF_LOYALTY},
    {SShopError::ERROR_TYPE_CASH_NOT_ENOUGH, StringTable::RANDOM_SHOP_ERROR_LACK_OF_CASH},
    {SShopError::ERROR_TYPE_RE_BUY, StringTable::RANDOM_SHOP_ERROR_MULTIPLE_BUYING},
    {SShopError::ERROR_TYPE_PERIOD_CD, StringTable::RANDOM_SHOP_ERROR_CD},
};

ShopDynamicData& shop() {
    return User::instance().randomShopData;
}

constexpr Screen<PanelMysteryShop> shopScreen(UiConstant::PANEL_MYSTERY_SHOP);

// Milliseconds until the next free refresh: never more than one period, and 0 when it is there.
double freeResetWait() {
    const auto rule = RandomShopManager::instance().readRule();
    // Without a rule the period is 0, so there is nothing to wait for.
    const double period = rule ? std::max(0, rule->period) * Constant::MILLISECOND_PER_MINUTE : 0;
    const double elapsed = Utility::getServerTime() - shop().lastFreeResetTime;
    // If the last refresh lies ahead of the server time, `elapsed` is negative and the difference
    // would exceed the period; the minimum caps it. A period of 120 minutes with 30 elapsed leaves
    // 90.
    return elapsed < period ? std::min(period, period - elapsed) : 0;
}

// Rounds up, so 61 seconds count as 2 minutes and a wait above 0 never becomes 0 minutes.
int minutesOf(double wait) {
    return toInteger(std::ceil(wait / Constant::MILLISECOND_PER_MINUTE));
}

// The price depends on which paid refresh of the day comes next: the day's maximum less those
// left, plus one. With 5 a day and 3 left, two are used and the third is priced. The VIP level
// must be the one the remaining count was given for, or the ordinal shifts.
std::int32_t nextResetCost(std::int32_t vipLevel) {
    const auto& manager = RandomShopManager::instance();
    return manager.readResetConsume(manager.readMaxCashResetTimes(vipLevel) -
                                    boundedCount(shop().shopCashResetTimes) + 1);
}

void showResetCost(std::int32_t vipLevel) {
    if (const auto panel = shopScreen.ifKept())
        panel->setNowRefreshCash(shop().shopCashResetTimes > 0 ? nextResetCost(vipLevel) : 0);
}

// Goods that the design data doesn't know leave their place empty.
void showGoods() {
    const auto panel = shopScreen.ifKept();
    if (!panel) return;
    std::vector<std::optional<MysteryShopItemData>> views;
    for (const auto& slot : shop().dataList) {
        // The view is added before the goods are looked up, so an empty slot still takes up its
        // place and the views stay in step with `dataList`.
        auto& view = views.emplace_back();
        const auto goods =
            slot ? RandomShopManager::instance().readShopData(slot->libraryId, slot->goodsId) : nullptr;
        if (!goods) continue;
        // The card data starts out empty and is filled in place by the call below.
        view = {slot->libraryId, {}, goods->readConsumeValue(), goods->readConsumeType()};
        ShareCardDataManager::instance().initShareCardData(view->cardData, goods->id, goods->type,
                                                           goods->level, goods->amount);
    }
    panel->initData(views);
}

ConfirmUiData shortage(std::string_view text) {
    return ConfirmUiData::ofTexts(StringTable::RANDOM_SHOP_MSG_TITLE_COMMON, text);
}

void sendReset(CShopResetRequest::Type type) {
    CShopResetRequest request;
    request.type = type;
    NetMessageHelper::sendMsg(request);
}

}  // namespace

RandomShopModule::RandomShopModule() {
    using Panel = PanelMysteryShop;
    using Self = RandomShopModule;
    addCallback(Panel::EVENT_PANEL_MYSTERY_SHOP_BACK_CLICK, &Self::onBack);
    addCallback(Panel::EVENT_PANEL_MYSTERY_SHOP_BUY_CLICK, &Self::requestBuyShopGood);
    addCallback(Panel::EVENT_PANEL_MYSTERY_SHOP_FREE_REFRESH_CLICK, &Self::requestFreeReset);
    addCallback(Panel::EVENT_PANEL_MYSTERY_SHOP_NOW_REFRESH_CLICK, &Self::requestCashReset);
    addCallback(Panel::EVENT_PANEL_MYSTERY_SHOP_CARD_INFO_CLICK, &Self::onClickCardInfo);
    addCallback(MessageType::S_SHOP_RESET_RESPONSE, &Self::onResetResponse);
    addCallback(MessageType::S_SHOP_BUY_RESPONSE, &Self::onBuyResponse);
    addCallback(MessageType::S_SHOP_ERROR, &Self::onOperationError);
    // A new day and a login both lead to a redraw, which does nothing unless the screen is kept.
    GameDay::instance().renewed.add({this, &Self::refreshByReconnect});
    stage::World::current().get<UserNotices>().loggedIn.add({this, &RandomShopModule::refreshByReconnect},
                                                            UserNotices::RANDOM_SHOP);
}

// ---------------------------------------------------------------- the screen

void RandomShopModule::showMysterShopPanel(std::int32_t vipLevel) {
    // The screen has to be opened first, because the drawing methods skip one that isn't kept.
    shopScreen.open();
    refreshPanel(vipLevel);
}

// Also while the screen is covered: the ways out of a full bag show it again as it is.
void RandomShopModule::refreshByReconnect() {
    if (shopScreen.ifKept()) refreshPanel(User::instance().vipLevel);
}

// Redraws the whole screen from the stored state and starts the countdown, so the state must be up
// to date before this is called. The VIP level is needed only for the price of the next paid
// refresh.
void RandomShopModule::refreshPanel(std::int32_t vipLevel) {
    refreshResetTime();
    showResetCost(vipLevel);
    registerTimer();
    showGoods();
}

void RandomShopModule::refreshResetTime(MinuteFloor floor) {
    const auto& state = shop();
    const auto panel = shopScreen.ifKept();
    if (!panel) return;
    const double wait = freeResetWait();
    // The countdown is shown only while some, but not all, of the free refreshes are used. With a
    // maximum of 2 it appears at 1 left, and not at 2 or 0.
    const bool countsDown = wait > 0 && state.shopFreeResetTimes > 0 &&
                            state.shopFreeResetTimes < RandomShopManager::instance().readMaxFreeResetTimes();
    panel->setRefreshTimeText(countsDown ? createTimeString(minutesOf(wait), floor) : "");
    panel->setFreeRefreshTimes(state.shopFreeResetTimes);
    panel->setNowRefreshTimes(state.shopCashResetTimes);
}

// The hours are left out below 60 minutes: 90 gives 1 hour and 30, while 45 gives just 45.
std::string RandomShopModule::createTimeString(int minutes, MinuteFloor floor) {
    const auto& texts = StringTable::inst();
    std::string time;
    if (minutes >= 60)
        time = std::to_string(minutes / 60) + texts.getStr(StringTable::RANDOM_SHOP_TIME_UNIT_HOUR);
    // At exactly 60 minutes the floor makes this 1 hour 1 minute; without it the text says 1 hour
    // 0.
    time += std::to_string(std::max(minutes % 60, floor == MinuteFloor::one ? 1 : 0));
    const std::string freeAfter = texts.getStr(StringTable::RANDOM_SHOP_FREE_AFTER);
    // In the other languages these words carry the unit.
    if (StringTable::language() != StringTable::EN) return time + freeAfter;
    return freeAfter + time + texts.getStr(StringTable::UI_MINUTE_TXT);
}

// The next tick comes when the wait crosses a whole minute.
void RandomShopModule::registerTimer() {
    const double wait = freeResetWait();
    if (shop().shopFreeResetTimes <= 0 || wait <= 0) return;
    const GlobalTimer::Callback tick{this, &RandomShopModule::onMinuteUpdate};
    // Each redraw of the screen comes through here, so the earlier tick is removed first;
    // otherwise several chains of ticks would run side by side.
    GlobalTimer::instance().removeAllCallback(tick);
    // The remainder of the wait over whole minutes is the delay: a wait of 150,000 ms gives a tick
    // after 30,000 ms, with two minutes left.
    GlobalTimer::instance().addCallback(tick, std::floor(std::fmod(wait, Constant::MILLISECOND_PER_MINUTE)),
                                        GlobalTimer::Repeat::once);
}

// Keeps the countdown going by registering the next tick itself. Once the wait is 0, the text is
// cleared and `registerTimer` returns without a new tick, which ends the chain. Without the floor,
// a full hour can be shown with 0 minutes.
void RandomShopModule::onMinuteUpdate() {
    refreshResetTime(MinuteFloor::none);
    registerTimer();
}

// ---------------------------------------------------------------- what the player does

void RandomShopModule::requestFreeReset() {
    if (shop().shopFreeResetTimes <= 0) return;
    const double wait = freeResetWait();
    // The counters stay as they are until `onResetResponse` brings the new ones.
    if (wait <= 0) return sendReset(CShopResetRequest::TYPE_FREE);
    // Draws the countdown anew so that it agrees with the minutes in the dialog, which are worked
    // out at the same moment.
    refreshResetTime();
    ConfirmModule::instance().showSimpleConfirmPanel(
        StringTable::inst().getStr(StringTable::RANDOM_SHOP_MSG_TITLE_COMMON),
        createTimeString(minutesOf(wait)));
}

void RandomShopModule::requestCashReset() {
    auto& dialogs = ConfirmModule::instance();
    // Has to come before the price check: with none left, the ordinal would be one past the day's
    // maximum, such as a sixth of 5.
    if (shop().shopCashResetTimes <= 0)
        return dialogs.showConfirmPanel(shortage(StringTable::RANDOM_SHOP_ERROR_LACK_OF_TIMES));
    if (dialogs.cashNotEnough(nextResetCost(User::instance().vipLevel),
                              shortage(StringTable::RANDOM_SHOP_ERROR_LACK_OF_CASH)))
        return;
    sendReset(CShopResetRequest::TYPE_CASH);
}

void RandomShopModule::requestBuyShopGood(const MysteryShopItemEvent& event) {
    // The event only names the goods. Type and price come from the design data, so goods that are
    // unknown there can't be requested.
    const auto goods = RandomShopManager::instance().readShopData(event.libraryID, event.cardID);
    if (!goods) return Utility::warn(*this, "There are no goods " + event.cardID);
    auto& dialogs = ConfirmModule::instance();
    // Room in the bag is checked before the price, so a player who lacks both hears of the full
    // bag first. The screen's id goes along for the way back.
    if (goods->type == Constant::CARD_TYPE_HERO && dialogs.heroBagFull(shopScreen.id())) return;
    if (goods->type == Constant::CARD_TYPE_EQUIP && dialogs.equipBagFull(shopScreen.id())) return;
    const auto price = goods->readPrice();
    // `readPrice` sets both bounds to the same amount, so the maximum is the price itself.
    if (User::instance().readAmount(price.type, {}) < price.amountMax) {
        auto dialog = shortage(StringTable::RANDOM_SHOP_ERROR_LACK_OF_CURRENCY);
        // Only a lack of gold leads to the offer to recharge; the other currencies get a plain
        // notice.
        return price.type == Constant::CURRENCY_TYPE_CASH ? dialogs.offerRecharge(dialog)
                                                          : dialogs.showConfirmPanel(dialog);
    }
    // Nothing is paid or granted yet; `onBuyResponse` does both.
    CShopBuyRequest request;
    request.library = event.libraryID;
    request.goodsId = event.cardID;
    NetMessageHelper::sendMsg(request);
}

void RandomShopModule::onClickCardInfo(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(
        event.data, ItemModule::CanUse::no,
        {this, "shop", [this] { showMysterShopPanel(User::instance().vipLevel); }});
}

void RandomShopModule::onBack() {
    MallEntranceModule::instance().showMallEntrance();
}

// ---------------------------------------------------------------- what the server says

void RandomShopModule::onResetResponse(const SShopResetResponse& answer) {
    auto& user = User::instance();
    auto& state = shop();
    // The state is replaced completely before `refreshPanel` reads it.
    state.shopFreeResetTimes = answer.shopFreeResetTimes;
    state.shopCashResetTimes = answer.shopCashResetTimes;
    state.lastFreeResetTime = answer.lastFreeResetTime;
    state.lastCashResetTime = answer.lastCashResetTime;
    state.dataList.clear();
    for (const auto& goods : answer.goodsList) {
        // Null goods stay in the list as an empty slot, so those after them keep their places.
        const auto& slot = state.dataList.emplace_back(goods ? std::make_shared<ShopSlotData>() : nullptr);
        if (slot) slot->initByMsg(*goods);
    }
    // The answer carries the gold spent as a positive number, hence the minus sign.
    if (answer.cash > 0) user.changeCash(-answer.cash, Constant::CHANGE_CASH_TYPE_SHOPRESET);
    // This shows a cost of 0 when no paid refresh is left, so the cost set below must come after
    // it or it would be overwritten.
    refreshPanel(user.vipLevel);
    // Also after the day's last paid refresh.
    if (const auto panel = shopScreen.ifKept(); panel && answer.cash > 0)
        panel->setNowRefreshCash(nextResetCost(user.vipLevel));
}

void RandomShopModule::onBuyResponse(const SShopBuyResponse& answer) {
    auto& user = User::instance();
    RewardGrant().add(answer.goodsInfo.get());
    // At most one currency is charged: the first of gold, money and loyalty with an amount above
    // 0.
    if (answer.cash > 0) {
        user.changeCash(-answer.cash, Constant::CHANGE_CASH_TYPE_SHOPBUY);
    } else if (answer.money > 0) {
        user.changeMoney(-answer.money);
    } else if (answer.loyalty > 0) {
        user.changeLoyalty(-answer.loyalty);
    }
    auto& slots = shop().dataList;
    // The slot is emptied and not erased, because erasing would move the later goods to other
    // places and the server's positions would no longer match. A position outside the list is
    // ignored.
    if (answer.uiPos >= 0 && answer.uiPos < std::ssize(slots)) slots[std::size_t(answer.uiPos)] = nullptr;
    // A purchase leaves the refresh allowances alone, so only the goods are drawn again.
    showGoods();
}

void RandomShopModule::onOperationError(const SShopError& error) {
    ConfirmModule::instance().showConfirmPanel(ConfirmUiData::ofFailure(
        StringTable::RANDOM_SHOP_ERROR_TITLE_FAIL,
        shopRefusals.contains(error.code) ? shopRefusals.at(error.code)
                                          : std::string_view(StringTable::RANDOM_SHOP_ERROR_INTERNAL_ERROR)));
    // A refusal changes none of the stored state; the redraw brings the countdown and allowances
    // on the screen back in line with it.
    refreshByReconnect();
}

}  // namespace talvek
