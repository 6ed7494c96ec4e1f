/*
 * Turns taps on the recharge panel into requests to the server, and the server's messages into
 * gold, purchase records and redrawn screens. The constructor ties both kinds of event to the
 * handlers; a purchase runs from buyBtnClick through the confirm dialog to sendExchangeRequestMsg,
 * then rests until a bill arrives and is handed to the platform's store. currentInpourType_
 * decides which channel's products are looked up, and currentSelectedItemID_ carries the chosen
 * product across the dialog. The handlers for credits and errors take the order's ids from the
 * message instead, so they also work for an order that wasn't begun in this run.
 */
#include "talvek/inpour/inpour_module.h"

#include <algorithm>

#include "talvek/bonus/bonus_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/monthcard/month_card_module.h"
#include "talvek/msg/inpour.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/ui/inpour/panel_inpour.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

// Delay of the one-shot timer that ends the wait for the store if nothing else has ended it by
// then.
constexpr double longestWaitForStore = 5000;

// Chooses only the text that the player sees. REPET_INPOUR shares the wording of a successful
// purchase although it arrives as an error. Whether the order is finished or kept open is decided
// in onInpourError, so a new code has to be considered in both places.
const StatusTable inpourErrors(
    StringTable::INPOUR_MSG_TITLE_COMMON,
    {
        {SInpourErrorCode::INVALID_INPOUR_ID, StringTable::INPOUR_MSG_ERROR_INVALID_DATA},
        {SInpourErrorCode::ACCOUNT_MONEY_NOT_ENOUGH, StringTable::INPOUR_MSG_ERROR_NO_ENOUGHT_MONEY},
        {SInpourErrorCode::INPOUR_CLOSED, StringTable::INPOUR_MSG_ERROR_CLOSED},
        {SInpourErrorCode::MONTHLY_INPOUR_CD, StringTable::MONTHLY_INPOUR_UNDUE},
        {SInpourErrorCode::OTHER_USER_INPOUR, StringTable::INPOUR_MSG_OTHER_USER_TRANSACTION},
        {SInpourErrorCode::REPET_INPOUR, StringTable::INPOUR_MSG_BUY_CASH_SUCCESS},
        {SInpourErrorCode::JAILBREAK_BUG, StringTable::INPOUR_MSG_OTHER_JAILBREAK_BUG},
        {SInpourErrorCode::LEGEND_BOX_CD, StringTable::LEGEND_BOX_UNDUE},
    });

// Empty while no platform is set. A pack that names a platform can't match the empty key in
// readGoldPacks.
std::string channelKey() {
    return Constant::run().CLIENT_CURRENT_PLATFORM.value_or("");
}

IPlatformManager& billingPlatform() {
    return GameMain::instance().platformManager();
}

constexpr Screen<PanelInpour> inpourScreen(UiConstant::PANEL_INPOUR);

std::vector<InpourUIData> readGoldPacks(const std::string& type) {
    std::vector<InpourUIData> packs;
    for (const auto& [id, pack] : InpourManager::instance().mapDesignData) {
        if (!pack) continue;
        const std::string& platform = pack->platformType;
        // The hide flag counts only for packs without a platform. A pack that names one is listed
        // if it matches the running channel or the requested type, whatever its flag says: with
        // channel "a" and type "b", packs for "a" and "b" are taken and one for "c" is not.
        if (platform.empty() ? !pack->hide : platform == channelKey() || platform == type)
            packs.push_back(pack->readUIData());
    }
    // Packs with the same uiPos keep the order of the map, so the list doesn't change between two
    // redraws.
    std::ranges::stable_sort(packs, {}, &InpourUIData::uiPos);
    return packs;
}

// isBuy means that the term is still running, not that it can be bought. The days never fall below
// 1, so an expired term shows 1 as well and only isBuy tells the two apart. A missing product
// leaves an empty id and a price of 0.
InpourTermUIData describeTerm(const InpourData* product, bool isOverdue, std::int32_t daysLeft) {
    return {.id = product ? product->id : "",
            .price = product ? product->readPrice() : 0,
            .isBuy = !isOverdue,
            .lastDay = std::max(daysLeft, 1)};
}

// Null when the box has run out and also when the design data holds none, so callers need a single
// check. The manager keeps ownership; use the pointer at once and don't store it.
const LegendBoxData* runningLegendBox() {
    return User::instance().inpourData.legendBoxOverdue() ? nullptr
                                                          : InpourManager::instance().legendBox.get();
}

}  // namespace

TALVEK_MODULE(InpourModule)

InpourModule::InpourModule() {
    addCallback(PanelInpour::EVENT_PANEL_INPOUR_UI_ITEM_CLICK, &InpourModule::onInpourUIItemClicked);
    addCallback(PanelInpour::EVENT_PANEL_INPOUR_RETURN_MALL_ENTRANCE,
                &InpourModule::onReturnEntranceBtnClicked);
    addCallback(PanelInpour::EVENT_PANEL_INPOUR_MONTH_CARD_CLICK,
                [] { MonthCardModule::instance().showMonthCardPanel(); });
    addCallback(PanelInpour::EVENT_PANEL_INPOUR_LEGEND_BOX_CLICK,
                [] { LegendBoxModule::instance().showLegendBoxPanel(); });
    addCallback(MessageType::S_INPOUR_BILL_INFO, &InpourModule::onReceivePPBillInfo);
    addCallback(MessageType::S_INPOUR_RESPONSE, &InpourModule::onInpourResponse);
    addCallback(MessageType::S_INPOUR_ERROR, &InpourModule::onInpourError);
    addCallback(MessageType::S_CASH_TRANSACTION_ACTIVITY, &InpourModule::onCashTransactionActivity);
    // onInpourResponse and onCashTransactionActivity raise the same signal, so a credit refreshes
    // the offers by this path just as a new day does. Nothing is drawn unless the panel is on
    // screen, and the redraw keeps the channel that was last chosen.
    GameDay::instance().renewed.add({this, "a day less", [this] {
                                         const auto panel = inpourScreen.ifShown();
                                         if (panel) redrawInPlace(*panel, [&] { showOffers(*panel); });
                                     }});
}

// ---------------------------------------------------------------- the offers

void InpourModule::showInpourPanel(const std::string& type) {
    // Has to be set before showOffers, which reads the packs and the month card for this type.
    currentInpourType_ = type;
    showOffers(inpourScreen.open());
}

void InpourModule::showOffers(PanelInpour& panel) const {
    const auto& switches = ProjectSettingManager::instance();
    // A disabled term is passed with the default values of InpourTermUIData, and its product isn't
    // looked up at all.
    panel.initData(readGoldPacks(currentInpourType_),
                   switches.monthCardDisable ? InpourTermUIData() : readMonthCard(),
                   switches.legendBoxDisable ? InpourTermUIData() : readLegendBox());
}

void InpourModule::showPanelByOtherModule() {
    showInpourPanel(channelKey());
}

void InpourModule::onReturnEntranceBtnClicked() {
    // Leaves the type of the closed panel behind, so that a later buyBtnClick from elsewhere looks
    // its product up under the device's own channel.
    currentInpourType_ = channelKey();
    MallEntranceModule::instance().showMallEntrance();
}

InpourTermUIData InpourModule::readMonthCard() const {
    const auto& bought = User::instance().inpourData;
    // Without a purchase the passed days are -1, which is raised to 0 so that the full term is
    // shown and not one day more. With a term of 30 days, -1 and 0 both give 30, and 29 gives 1.
    return describeTerm(InpourManager::instance().readCurrentMonthlyInpourData(currentInpourType_).get(),
                        bought.monthCardOverdue(),
                        InpourManager::MONTHLY_INPOUR_DAY - std::max(bought.monthCardPassday(), 0));
}

InpourTermUIData InpourModule::readLegendBox() const {
    const auto& bought = User::instance().inpourData;
    // The same sum as for the month card, but the product doesn't depend on the selected channel.
    return describeTerm(InpourManager::instance().readLegendBoxData().get(), bought.legendBoxOverdue(),
                        InpourManager::LEGEND_BOX_VALID_PERIOD - std::max(bought.legendBoxPassday(), 0));
}

int InpourModule::extraBattleSweepTimesOfLegendBox() const {
    const auto* const box = runningLegendBox();
    return box ? box->sweetBattleIncreaseTimes : 0;
}

int InpourModule::extraArenaTimesOfLegendBox() const {
    const auto* const box = runningLegendBox();
    return box ? box->arenaBattleIncreaseTimes : 0;
}

// ---------------------------------------------------------------- from the tap to the store

void InpourModule::onInpourUIItemClicked(const InpourUIEvent& event) {
    buyBtnClick(event.itemID);
}

void InpourModule::buyBtnClick(const std::string& id) {
    // Kept in a member because the dialog's callback takes no argument: sendExchangeRequestMsg
    // reads the id when the player agrees. A later tap replaces it.
    currentSelectedItemID_ = id;
    showInpourConfirmPanel();
}

// The gold is only announced; the credit brings what the server says.
void InpourModule::showInpourConfirmPanel() {
    const auto& texts = StringTable::inst();
    // Asked before the product is looked up, so a closed store ends the purchase with a message
    // and no request reaches the server.
    if (!billingPlatform().inpourIsOpen()) {
        return ConfirmModule::instance().tell(StringTable::INPOUR_MSG_TITLE_COMMON,
                                              StringTable::INPOUR_MSG_APPSTORE_NOT_OPEN_IAP);
    }
    const auto& products = InpourManager::instance();
    const auto product = products.readInpourData(currentSelectedItemID_, currentInpourType_);
    if (!product) return;
    const bool isMonthCard = products.isMonthCard(product->id, currentInpourType_);
    const bool isLegendBox = products.isLegendBox(product->id);

    auto question = ConfirmUiData::ofTexts(StringTable::INPOUR_MSG_TITLE_COMMON,
                                           isMonthCard   ? StringTable::INPOUR_MSG_CONFIRM_BUY_MONTHCARD
                                           : isLegendBox ? StringTable::INPOUR_MSG_CONFIRM_BUY_LEGENDBOX
                                                         : StringTable::INPOUR_MSG_BUY_CASH_CONFIRM);
    // Summed as a double so that neither the sum nor the multiple can overflow an integer. The
    // multiple covers the extra gold too: 100 with 10 extra and a multiple of 2 announces 220, not
    // 210. Month card and legend box are left out of it.
    double gold = double(product->amount) + product->extra;
    if (User::instance().inpourData.firstInpour() && !isMonthCard && !isLegendBox) {
        gold *= product->firstInpourMultiple;
        question.txt02 = texts.getStr(StringTable::INPOUR_MSG_CONFIRM_DESCRIPTION,
                                      {{"$amount", product->firstInpourMultiple}});
    }
    // Appended, because txt02 may already hold the line about the first purchase. Setting that
    // line after this one would wipe out the amount text.
    question.txt02 += texts.getStr(StringTable::INPOUR_MSG_CONFIRM_AMOUNT);
    question.cash = toInteger(gold);
    question.offerConfirmOrCancel({this, &InpourModule::sendExchangeRequestMsg});
    ConfirmModule::instance().showConfirmPanel(question);
}

void InpourModule::sendExchangeRequestMsg() {
    CInpourRequest request;
    // The channel of the device, even if the offers on screen were those of another type. The
    // platform gets the request before it is sent, while a change to it would still reach the
    // server.
    request.platformType = channelKey();
    request.inpourId = currentSelectedItemID_;
    billingPlatform().processInpourRequest(request);
    NetMessageHelper::sendMsg(request);
}

// A store says nothing when the player walks away from it, so the overlay also ends by itself.
void InpourModule::onReceivePPBillInfo(const SInpourPPBillInfo& bill) {
    // Ends the wait for an earlier bill first. Otherwise its handles would be overwritten below,
    // and its timer would go on running and cut the new wait short.
    endWaitForStore();
    // Not at once: the end of the wait for this bill would take it away again.
    storeWatchDog_ = NetMessageHelper::startConnectWatchDog(1, {this, &InpourModule::endWaitForStore});
    storeTimer_ = GlobalTimer::instance().addCallback({this, &InpourModule::endWaitForStore},
                                                      longestWaitForStore, GlobalTimer::Repeat::once);
    // Called last, so that an answer that comes during this very call already finds the handles it
    // has to remove.
    billingPlatform().exchangeGoods(bill);
}

// May be called at any time and more than once: a storeWatchDog_ of 0 means that no wait is
// running. Each handle is set to 0 before its removal starts, so a call that comes back in here
// during the removal stops at the check.
void InpourModule::endWaitForStore() {
    if (storeWatchDog_ == 0) return;
    NetMessageHelper::removeConnectWatchDog(std::exchange(storeWatchDog_, 0));
    GlobalTimer::instance().removeCallback(std::exchange(storeTimer_, 0));
}

// ---------------------------------------------------------------- what the server says of an order

void InpourModule::onInpourResponse(const SInpourResponse& credit) {
    endWaitForStore();
    auto& user = User::instance();
    const std::int32_t gold = toInteger(double(credit.cash) + credit.extra);
    user.changeCash(gold, Constant::CHANGE_CASH_TYPE_INPOUR);
    billingPlatform().onInpourSuccess();
    // Must come before the refreshes below. They and extraArenaTimesOfLegendBox depend on the
    // purchase record, which has to know of this credit first.
    user.inpourData.addInpourCash(credit);
    BonusModule::instance().updateBonusStateOnInpour();
    if (credit.monthlyInpourTime > 0) MonthCardModule::instance().refreshMonthCard();
    if (credit.legendBoxBuyTime > 0) {
        LegendBoxModule::instance().refreshLegendBox();
        // The box's extra attempts are added to what is left now: 3 left and 5 extra make 8.
        user.arenaAttackTimesLeft =
            toInteger(double(user.arenaAttackTimesLeft) + extraArenaTimesOfLegendBox());
    }
    // Comes after the gold and the record are updated. If the run ends before this line, the order
    // is still open and the store reports it again.
    billingPlatform().finishExchange(credit.orderId, credit.productId);

    // The lookup serves the analytics alone. The gold above comes from the message, so an unknown
    // product doesn't hold up the credit; credit.cash is then reported in place of the price.
    const auto product = InpourManager::instance().readInpourData(credit.productId, currentInpourType_);
    auto& analytics = UmengMangerShell::instance();
    analytics.payForCoin(product ? product->readPrice() : credit.cash, gold, analytics.currentPaySource);
    GameDay::instance().renewed();
}

void InpourModule::onInpourError(const SInpourErrorCode& error) {
    endWaitForStore();
    inpourErrors.tell(error.code);
    // These orders are paid and can still be credited: later, or to the player who has bought them.
    const bool staysOpen =
        error.code == SInpourErrorCode::INPOUR_CLOSED || error.code == SInpourErrorCode::OTHER_USER_INPOUR;
    // The other codes finish the order, REPET_INPOUR among them, so that the store doesn't report
    // it at each start. No gold is added here for any code.
    if (!staysOpen) billingPlatform().finishExchange(error.orderId, error.productId);
}

void InpourModule::onCashTransactionActivity(const SCashTransactionActivity& totals) {
    auto& bought = User::instance().inpourData;
    // A negative total means no news and leaves the stored one alone, while 0 is a real total.
    // With 50 consumed and -1 recharged, only activityConsum changes and the signal isn't raised.
    if (totals.activityConsumeAmount >= 0) bought.activityConsum = totals.activityConsumeAmount;
    if (totals.activityInpourAmount < 0) return;
    bought.activityInpour = totals.activityInpourAmount;
    GameDay::instance().renewed();
}

}  // namespace talvek
