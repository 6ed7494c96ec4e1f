/*
 * Runs the draw screen from the click to the cards shown. The three click handlers differ only in
 * the draw type and meet in `onRequestLottery`, which checks the hero bag and the balance before
 * it sends the request. `onLotteryResponse` takes the new balances and rewards into User's world,
 * refills the blocks and opens the result. The blocks are built from User and the design data each
 * time, so a login or a changed top bar needs only another refill.
 */
#include "talvek/lottery/lottery_module.h"

#include "stage/world.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero_data.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/msg/lottery.h"
#include "talvek/shareCard/share_card_data_manager.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/mall/panel_lottery.h"
#include "talvek/ui/mall/panel_lottery_result.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(LotteryModule)

namespace {

constexpr Screen<PanelLottery> lotteryScreen(UiConstant::PANEL_LOTTERY);

// The screen numbers its blocks otherwise than the design data its draws.
constexpr std::pair<std::int32_t, PanelLottery::Kind> blockOfType[]{
    {Constant::LOTTERY_CONSUME_TYPE_LOYALTY, PanelLottery::PANEL_LOTTERY_LOYALTY},
    {Constant::LOTTERY_CONSUME_TYPE_CASH_SHU_WU, PanelLottery::PANEL_LOTTERY_CASH_SHU},
    {Constant::LOTTERY_CONSUME_TYPE_CASH_WEI_QUNXIONG, PanelLottery::PANEL_LOTTERY_CASH},
};

std::int32_t balanceFor(const LotteryTypeData& lottery) {
    // Whatever doesn't cost loyalty is paid in gold, so both gold draws share one balance.
    return lottery.costsLoyalty() ? User::instance().loyalty() : User::instance().cash();
}

int affordableDraws(const LotteryTypeData& lottery, std::int32_t price) {
    // Whole draws only: 250 at a price of 100 gives 2. A price of 0 or less gives 0 and avoids a
    // division by zero.
    return price > 0 ? balanceFor(lottery) / price : 0;
}

void fillBlocks(PanelLottery& panel) {
    for (const auto& [type, kind] : blockOfType) {
        const auto lottery = LotteryManager::instance().readLotteryTypeDataByType(type);
        // Without design data for its type a block keeps what it showed before.
        if (!lottery) continue;
        auto& block = panel.block(kind);
        // The rate belongs to the next draw, so it depends on the count that `onLotteryResponse`
        // stores under the same id.
        block.setPurpleCardPercent(
            lottery->readPurpleCardRate(lookUp(User::instance().lotteryTimes, lottery->id)));
        block.setHaveNum(lottery->consumeOnce, lottery->consumeMany);
        // The second number counts purchases at the price for ten, not cards: a balance of 2000 at
        // 900 gives 2.
        block.setAmount(affordableDraws(*lottery, lottery->consumeOnce),
                        affordableDraws(*lottery, lottery->consumeMany));
    }
}

void grantDrawn(const std::vector<std::shared_ptr<SLotteryRewardInfo>>& rewards,
                SLotteryRewardInfo::LibraryType library) {
    for (const auto& reward : rewards) {
        // The library is written into the shared reward objects before the grant reads the list,
        // so the mark also remains on the answer's own lines.
        if (reward) reward->setLotteryLibraryType(library);
    }
    RewardGrant().addAll(rewards);
}

// Of what comes with every draw, only the universal fragments are shown.
std::vector<LotteryExtraLine> extraLines(const SLotteryResponse& answer) {
    const auto& fragments = FragmentsManager::instance();
    double total = 0;
    for (const auto& reward : answer.fixedRewardList) {
        if (reward && reward->rewardDataId == fragments.heroCommonFragmentId) total += reward->count;
    }
    // The name shown is the hero's, reached through the fragment's `fragmentId`. If either step
    // finds nothing, or the total isn't positive, there is no extra line.
    const auto fragment = fragments.readFragmentsData(fragments.heroCommonFragmentId);
    const auto hero = fragment ? HeroManager::instance().readHeroData(fragment->fragmentId) : nullptr;
    if (total <= 0 || !hero) return {};
    return {{hero->name, toInteger(total)}};
}

void showDrawn(const SLotteryResponse& answer) {
    std::vector<ShareCardData> cards;
    for (const auto& reward : answer.randomRewardList) {
        if (!reward) continue;
        ShareCardDataManager::instance().initShareCardData(cards.emplace_back(), reward->rewardDataId,
                                                           reward->type, reward->level, reward->count);
    }
    // An answer without a usable card opens no result panel, though its fixed rewards have been
    // granted by then.
    if (cards.empty()) return;
    auto& ui = UIMain::instance();
    ui.showPanelLotteryResult();
    auto& result = ui.getClientPanel<PanelLotteryResult>(UiConstant::PANEL_LOTTERY_RESULT);
    // The number of cards that arrived chooses the layout, not the number asked for; anything
    // above one takes the layout for ten.
    if (cards.size() == 1) {
        result.setOneLotteryResult(cards.front(), extraLines(answer));
    } else {
        result.setTenLotteryResult(cards, extraLines(answer));
    }
}

}  // namespace

LotteryModule::LotteryModule() {
    using Self = LotteryModule;
    addCallback(PanelLottery::EVENT_PANEL_LOTTERY_CASH_CLICK, &Self::weiQunxiongCashLottery);
    addCallback(PanelLottery::EVENT_PANEL_LOTTERY_CASH_SHU_CLICK, &Self::shuWuCashLottery);
    addCallback(PanelLottery::EVENT_PANEL_LOTTERY_LOYALTY_CLICK, &Self::onRequestLoyaltyLottery);
    addCallback(PanelLottery::EVENT_PANEL_RETURN_MALL_ENTRANCE, &Self::onReturnMallEntrance);
    addCallback(PanelLotteryResult::EVENT_PANEL_LOTTERY_RESULT_CONFIRM_CLICK, &Self::onClickConfirm);
    addCallback(MessageType::S_LOTTERY_RESPONSE, &Self::onLotteryResponse);
    addCallback(MessageType::S_LOTTERY_ERROR_CODE, &Self::onLotteryError);
    auto& notices = stage::World::current().get<UserNotices>();
    // A login may bring other balances and draw counts, so a kept screen is filled anew.
    notices.loggedIn.add({this, &Self::refreshByReconnect}, UserNotices::LOTTERY);
    notices.topBarChanged.add({this, &Self::refreshByReconnect});  // how many draws he can pay
}

void LotteryModule::showLotteryPanel() {
    fillBlocks(lotteryScreen.open());
}

// Also while the screen is covered: the ways out of a full bag show it again as it is.
void LotteryModule::refreshByReconnect() {
    // Opens nothing: without a kept panel the call has no effect, so the handlers need not ask
    // whether the screen exists.
    if (const auto panel = lotteryScreen.ifKept()) fillBlocks(*panel);
}

int LotteryModule::lotteryTimes() const {
    int draws = 0;
    // Only one gold type is counted, because both spend the same balance and the gold would count
    // twice. With 250 loyalty at 100 and 600 gold at 280 the result is 2 + 2 = 4.
    for (const auto type :
         {Constant::LOTTERY_CONSUME_TYPE_LOYALTY, Constant::LOTTERY_CONSUME_TYPE_CASH_SHU_WU}) {
        if (const auto lottery = LotteryManager::instance().readLotteryTypeDataByType(type))
            draws += affordableDraws(*lottery, lottery->consumeOnce);
    }
    return draws;
}

void LotteryModule::shuWuCashLottery(const LotteryEvent& event) {
    onRequestLottery(Constant::LOTTERY_CONSUME_TYPE_CASH_SHU_WU, event.times);
}

void LotteryModule::weiQunxiongCashLottery(const LotteryEvent& event) {
    onRequestLottery(Constant::LOTTERY_CONSUME_TYPE_CASH_WEI_QUNXIONG, event.times);
}

void LotteryModule::onRequestLoyaltyLottery(const LotteryEvent& event) {
    onRequestLottery(Constant::LOTTERY_CONSUME_TYPE_LOYALTY, event.times);
}

void LotteryModule::onRequestLottery(std::int32_t type, std::int32_t times) {
    // One free place is enough, also for ten cards.
    if (ConfirmModule::instance().heroBagFull(lotteryScreen.id())) return;
    const auto lottery = LotteryManager::instance().readLotteryTypeDataByType(type);
    if (!lottery) return Utility::warn(*this, "There is no draw of type " + std::to_string(type));

    // A balance equal to the price is enough. Any number of draws other than 1 is priced as ten,
    // so `times` has to be one of the two the screen sells.
    if (balanceFor(*lottery) < lottery->readTotalConsumeAmount(times)) {
        auto shortage = ConfirmUiData::ofTexts(
            StringTable::LOTTERY_MSG_TITLE_COMMON,
            lottery->costsLoyalty() ? StringTable::CURRENCY_TYPE_LOYALTY : StringTable::CURRENCY_TYPE_CASH);
        shortage.txt01 = joinWords(
            {shortage.txt01, StringTable::inst().getStr(StringTable::LOTTERY_MSG_NOT_ENOUGH_POSTFIX)});
        auto& dialogs = ConfirmModule::instance();
        // Missing loyalty only gets a message, while missing gold leads to the recharge offer.
        // Either way no request goes out.
        return lottery->costsLoyalty() ? dialogs.showConfirmPanel(shortage) : dialogs.offerRecharge(shortage);
    }
    // Nothing is deducted on sending; the balances change when the answer arrives.
    CLotteryRequest request;
    request.typeID = lottery->id;
    request.lotteryType = type;
    request.times = times;
    NetMessageHelper::sendMsg(request);
}

void LotteryModule::onLotteryResponse(const SLotteryResponse& answer) {
    auto& user = User::instance();
    // The answer carries the balances after the draw, not the differences, so they replace the old
    // ones.
    user.setCash(answer.cash, Constant::CHANGE_CASH_TYPE_LOTTERY);
    user.setLoyalty(answer.loyalty);
    grantDrawn(answer.fixedRewardList, SLotteryRewardInfo::FIXED);
    grantDrawn(answer.randomRewardList, SLotteryRewardInfo::RANDOM);
    // An unknown draw id skips only the draw count and the bonus record; balances and rewards have
    // been taken over already.
    if (const auto lottery = LotteryManager::instance().readLotteryTypeDataByID(answer.lotteryTypeID)) {
        // -1 means that the answer brings no count, and the stored one stays.
        if (answer.times != -1) user.lotteryTimes[answer.lotteryTypeID] = answer.times;
        user.bonusData.addLotteryTimes(*lottery, answer);
    }
    // Has to follow the new balances and the draw count, since the blocks are computed from both.
    refreshByReconnect();
    showDrawn(answer);
    BonusModule::instance().updateBonusStateOnCashLottery();
}

void LotteryModule::onLotteryError(const SLotteryErrorCode& error) {
    if (error.code == SLotteryErrorCode::SUCCESS) return;
    // Stands for every code that isn't named below.
    std::string_view reason = StringTable::LOTTERY_ERROR_INTERNAL_ERROR;
    if (error.code == SLotteryErrorCode::CASH_NOT_ENOUGH) reason = StringTable::LOTTERY_ERROR_NOT_ENOUGH_CASH;
    if (error.code == SLotteryErrorCode::LOYALTY_NOT_ENOUGH)
        reason = StringTable::LOTTERY_ERROR_NOT_ENOUGH_LOYALTY;
    ConfirmModule::instance().showConfirmPanel(
        ConfirmUiData::ofFailure(StringTable::LOTTERY_ERROR_TITLE_FAILED, reason));
    // No balance was changed here; the refill shows the values User holds at this moment.
    refreshByReconnect();
}

void LotteryModule::onClickConfirm() {
    // Confirming grants nothing, as the rewards came with the answer; the click is only passed on
    // to the guide.
    GuideModule::instance().onClickLotteryResult();
}

void LotteryModule::onReturnMallEntrance() {
    MallEntranceModule::instance().showMallEntrance();
}

}  // namespace talvek
