/*
 * Sells energy and larger bags for cash by one table, storeGoods, which ties each ware to its
 * request type, its counter in StoreDynamicData and its limit, price and size in UserData. A
 * purchase enters through buyRequest, which checks the limit, for energy also the player's stock,
 * then the cash, and only then sends a request. Nothing is booked at that point: cash, energy and
 * counters change when onStoreBuyResponse arrives. Success and error both end in
 * refreshByReconnect, which rebuilds the offers if the screen is shown.
 */
#include "talvek/store/store_module.h"

#include <algorithm>

#include "stage/world.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip_data.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/msg/store.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/mall/panel_store.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"
#include "talvek/user/user_notices.h"

namespace talvek {

namespace {

constexpr Screen<PanelStore> storeScreen(UiConstant::PANEL_STORE);

struct StoreGoods {
    std::string_view id;
    CStoreBuyRequest::Type requestType;
    // Member pointers let readOffer treat the wares alike: this one is applied to the player's
    // storeData, the three below to UserData.
    std::int32_t StoreDynamicData::* bought;
    std::int32_t UserData::* limit;
    std::int32_t UserData::* price;   // null for energy, which gets dearer with each purchase of the day
    std::int32_t UserData::* places;  // null for energy
    std::string_view limitText;
};

// In the order of the screen.
constexpr StoreGoods storeGoods[] = {
    {StoreModule::TYPE_ENERGY, CStoreBuyRequest::BUY_TYPE_ENERGY, &StoreDynamicData::buyEnergyTimes,
     &UserData::energyBuyEveryDayTimes, nullptr, nullptr, StringTable::STORE_ERROR_EXCEED_ENERGY_RESET_TIMES},
    {StoreModule::TYPE_HERO, CStoreBuyRequest::BUY_TYPE_HERO_BAG, &StoreDynamicData::buyHeroBagTimes,
     &UserData::heroListMaxCount, &UserData::heroListCost, &UserData::heroListPerTime,
     StringTable::STORE_ERROR_EXCEED_HERO_BAG_BUYING_TIMES},
    {StoreModule::TYPE_EQUIP, CStoreBuyRequest::BUY_TYPE_EQUIP_BAG, &StoreDynamicData::buyEquipBagTimes,
     &UserData::equipListMaxBuyTimes, &UserData::equipListCost, &UserData::equipListPerTime,
     StringTable::STORE_ERROR_EXCEED_EQUIP_BAG_BUYING_TIMES},
    {StoreModule::TYPE_ARTOFWAR_BOOK, CStoreBuyRequest::BUY_TYPE_ARTOFWAR_BOOK_BAG,
     &StoreDynamicData::buyArtOfWarBagTimes, &UserData::artOfWarBookListMaxBuyTimes,
     &UserData::artOfWarBookListCost, &UserData::artOfWarBookListPerTime,
     StringTable::STORE_ERROR_EXCEED_ARTOFWAR_BAG_BUYING_TIMES},
};

// An id that isn't in the table gives null, which both callers test before they use the result.
const StoreGoods* findGoods(std::string_view id) {
    const auto* const found = std::ranges::find(storeGoods, id, &StoreGoods::id);
    return found == std::end(storeGoods) ? nullptr : found;
}

}  // namespace

TALVEK_MODULE(StoreModule)

StoreModule::StoreModule() {
    addCallback(PanelStore::STORE_UI_ITEM_CLICKED, &StoreModule::onItemClicked);
    addCallback(PanelStore::STORE_RETURN_MALL_ENTRANCE,
                [] { MallEntranceModule::instance().showMallEntrance(); });
    addCallback(MessageType::S_STORE_BUY_RESPONSE, &StoreModule::onStoreBuyResponse);
    addCallback(MessageType::S_STORE_BUY_ERROR, &StoreModule::onStoreBuyError);
    // Both signals lead to the same redraw, which does nothing while the screen is closed, so they
    // may come at any time.
    GameDay::instance().renewed.add({this, &StoreModule::refreshByReconnect});
    stage::World::current().get<UserNotices>().loggedIn.add({this, &StoreModule::refreshByReconnect},
                                                            UserNotices::STORE);
}

// ---------------------------------------------------------------- the offers

void StoreModule::showStorePanel() {
    // The screen has to be open first, since refreshByReconnect fills only a screen that is shown.
    storeScreen.open();
    refreshByReconnect();
}

void StoreModule::refreshByReconnect() {
    const auto panel = storeScreen.ifShown();
    if (!panel) return;
    std::vector<StoreUIData> offers;
    for (const auto& goods : storeGoods) offers.push_back(readOffer(std::string(goods.id)));
    panel->init(offers);
}

StoreUIData StoreModule::readOffer(const std::string& type) {
    const auto* const goods = findGoods(type);
    const auto rules = User::instance().userData();
    // Without a known ware or loaded user data, the offer carries just its id and the defaults of
    // StoreUIData.
    if (!goods || !rules) return {.id = type};
    const std::int32_t bought = User::instance().storeData.*goods->bought;
    // With a limit of 5 and 3 bought, 2 remain. Should the count exceed the limit, max gives 0
    // instead of a negative number, which buyRequest needs because it tests for exactly 0. Energy
    // has no fixed price: its cost is looked up by the number bought so far, so the third purchase
    // finds its price under 2.
    return {.id = type,
            .isEveryDay = type == TYPE_ENERGY,
            .remainTimes = std::max(*rules.*goods->limit - bought, 0),
            .cash = goods->price ? *rules.*goods->price : lookUp(rules->energyBuyCostList, bought),
            .places = goods->places ? *rules.*goods->places : 0};
}

// ---------------------------------------------------------------- buying

void StoreModule::onItemClicked(const StoreUIEvent& event) {
    buyRequest(event.itemId);
}

void StoreModule::buyRequest(const std::string& type) {
    const auto* const goods = findGoods(type);
    if (!goods) return Utility::debug(*this, "The store has no " + type);
    // Read anew at each request, so the limit and the price follow the latest counters and not
    // what the screen was last given.
    const StoreUIData offer = readOffer(type);
    if (offer.remainTimes == 0)
        return ConfirmModule::instance().tell(StringTable::STORE_MSG_TITLE_COMMON, goods->limitText);
    // Energy takes a detour, because the player's stock decides whether to refuse, to ask or to go
    // on. The bags go straight to the cash check.
    if (type == TYPE_ENERGY) return buyEnergy(offer.cash);
    pay(goods->requestType, offer.cash);
}

void StoreModule::buyEnergy(std::int32_t price) {
    const auto& user = User::instance();
    // With a maximum of 100, a stock of 100 or more is refused, 1 to 99 needs a confirmation, and
    // 0 goes on to pay without that question.
    if (user.energy() >= user.energyMax())
        return ConfirmModule::instance().tell(StringTable::STORE_MSG_TITLE_PURCHASE_ENERGY,
                                              StringTable::STORE_MSG_ENERGY_IS_FULL_CAN_NOT_BUY);
    if (user.energy() <= 0) return pay(CStoreBuyRequest::BUY_TYPE_ENERGY, price);
    auto question = ConfirmUiData::ofTexts(StringTable::STORE_MSG_TITLE_PURCHASE_ENERGY,
                                           StringTable::STORE_MSG_PURCHASE_ENERGY_CONFIRM);
    // The price is captured as it was when the question appeared. It serves just the cash check in
    // pay: the request isn't given a price, and what is deducted comes from the answer.
    question.offerConfirmOrCancel(
        {this, "buyEnergy", [this, price] { pay(CStoreBuyRequest::BUY_TYPE_ENERGY, price); }});
    ConfirmModule::instance().showConfirmPanel(question);
}

void StoreModule::pay(std::int32_t requestType, std::int32_t price) {
    auto shortage =
        ConfirmUiData::ofTexts(StringTable::STORE_MSG_TITLE_COMMON, StringTable::STORE_ERROR_LACK_OF_CASH);
    // Declining the shortage dialog runs this empty handler, so the store does nothing further.
    // When cashNotEnough returns true, the purchase ends before anything is sent.
    shortage.noCallBack = {this, "stay", [] {}};
    if (ConfirmModule::instance().cashNotEnough(price, shortage)) return;
    CStoreBuyRequest request;
    request.type = requestType;
    NetMessageHelper::sendMsg(request);
}

void StoreModule::onStoreBuyResponse(const SStoreBuyResponse& answer) {
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::STORE_MSG_PURCHASE_SUCCESS));
    auto& user = User::instance();
    auto& counters = user.storeData;
    // cashChange is the amount spent as a positive number, hence the minus: 50 becomes a change of
    // -50. Zero or less leaves the cash alone.
    if (answer.cashChange > 0) user.changeCash(-answer.cashChange, Constant::CHANGE_CASH_TYPE_SHOPBUY);
    // Zero counts here, unlike in the other fields: only a negative energyChange skips this block
    // and with it the time and count of energy purchases.
    if (answer.energyChange >= 0) {
        counters.lastBuyEnergyTime = Utility::getServerTime();
        counters.buyEnergyTimes = boundedCount(answer.energyBuyTimes);
        user.changeEnergy(answer.energyChange);
        ArtOfWarModule::instance().refreshUserHave();
    }
    // The answer's counts are new totals that replace the old ones. A count of 0 or less leaves
    // its counter as it is, so an answer about one bag doesn't wipe the others.
    if (answer.equipBagBuyTimes > 0) counters.buyEquipBagTimes = boundedCount(answer.equipBagBuyTimes);
    if (answer.artOfWarBookBagBuyTimes > 0)
        counters.buyArtOfWarBagTimes = boundedCount(answer.artOfWarBookBagBuyTimes);
    if (answer.heroBagBuyTimes > 0) counters.buyHeroBagTimes = boundedCount(answer.heroBagBuyTimes);
    CardsBagModule::instance().refreshCardsBagItemAmount();
    // Comes last, so that the offers are read from the counters just stored. The next price of
    // energy depends on them.
    refreshByReconnect();
}

void StoreModule::onStoreBuyError(const SStoreBuyError& error) {
    // A code other than these two gets the text for an internal error.
    const auto reason =
        error.code == SStoreBuyError::ERROR_CASH_NOT_ENOUGH   ? StringTable::STORE_ERROR_LACK_OF_CASH
        : error.code == SStoreBuyError::ERROR_NO_REAMIN_TIMES ? StringTable::STORE_ERROR_LACK_OF_TIMES
                                                              : StringTable::STORE_ERROR_INTERNAL_ERROR;
    const auto& texts = StringTable::inst();
    ConfirmModule::instance().showSimpleConfirmPanel(
        texts.getStr(StringTable::STORE_MSG_TITLE_COMMON),
        texts.getStr(StringTable::STORE_ERROR_PURCHASE_FAIL) + ": " + texts.getStr(reason));
    refreshByReconnect();
}

}  // namespace talvek
