/*
 * Runs the last blood event for the player: page events become requests, and the server's answers
 * update the waves, points, rewards and morale held here before the pages are drawn from them.
 * Basic data come first, as they name the event and say whether it is open. Morale is fetched when
 * a fight is begun, then the formation is chosen, a wave is applied for, and news of its fights
 * arrives until no round is left. Wishes to open a page wait in flags until the answer comes. A
 * new day outdates the basic data, and a new connection outdates the morale data too.
 */
#include "talvek/pvp/lastblood/last_blood_module.h"

#include <algorithm>
#include <cmath>

#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/background_request.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/pvp/lastblood/last_blood_data.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/bonus/panel_last_blood_bonus.h"
#include "talvek/ui/pvp/lastblood/last_b_index.h"
#include "talvek/ui/pvp/lastblood/last_b_morale_up.h"
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/tactical/tactical_events.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

namespace {

// Both the timer's interval and the amount that each tick takes off nextTime_. The two have to
// stay equal, or the countdown runs at the wrong pace.
constexpr int countdownSeconds = 10;

// Gives refusals their texts. Codes that the client itself raises, such as
// CLIENT_ERROR_NOT_ENOUGH_MONEY, share the text of the matching server code.
// FAIL_BUY_BUFF_CASH_NOT_ENOUGH has no entry, because processErrorCode answers it with an offer to
// recharge.
const StatusTable& lastBloodRefusals() {
    using Code = SLastBResponse;
    using Text = StringTable;
    static const StatusTable table(
        Text::CONFIRM_TITLE_ERROR,
        {
            {Code::FAIL_INTERNAL_SERVER_ERROR, Text::LAST_BLOOD_ERROR_CODE_INTERNAL_SERVER_ERROR},
            {Code::CLIENT_ERROR_BUY_BUFF_NOT_MATCH, Text::LAST_BLOOD_ERROR_CODE_INTERNAL_SERVER_ERROR},
            {Code::FAIL_CLOSED, Text::LAST_BLOOD_ERROR_CODE_EVENT_CLOSED},
            {Code::FAIL_MORALE_EXCEED_MAX_TIMES, Text::LAST_BLOOD_ERROR_CODE_EXCEED_MORALE_TIMES},
            {Code::FAIL_MORALE_UP_NOT_ENOUGH_MONEY, Text::LAST_BLOOD_ERROR_CODE_NOT_ENOUGH_MONEY},
            {Code::CLIENT_ERROR_NOT_ENOUGH_MONEY, Text::LAST_BLOOD_ERROR_CODE_NOT_ENOUGH_MONEY},
            {Code::FAIL_BUY_BUFF_ALREADY_MAX, Text::LAST_BLOOD_ERROR_CODE_BUFF_MAX},
            {Code::FAIL_RANK_LIST_NOT_EXIST, Text::LAST_BLOOD_MSG_NO_RANK_LIST, StatusTable::dialog,
             Text::LAST_BLOOD_MSG_TITLE_NO_RANK_LIST},
            {Code::FAIL_RECORD_LIST_NO_DATA, Text::LAST_BLOOD_MSG_NO_RECORDS, StatusTable::dialog,
             Text::LAST_BLOOD_MSG_TITLE_NO_RECORDS},
            {Code::FAIL_RECORD_NO_DATA, Text::LAST_BLOOD_MSG_NO_RECORDS, StatusTable::dialog,
             Text::LAST_BLOOD_MSG_TITLE_NO_RECORDS},
        });
    return table;
}

// Turns a fraction into whole per cent for the page: 0.256 gives 25, as the rest is cut off. The
// result stays within 0 and 9999.
int32_t buffPercent(double fraction) {
    return int32_t(std::clamp<int64_t>(cutToWhole(100 * fraction), 0, 9999));
}

// Compares to the nearest per cent, as sums of fractions may differ in their last digits. A
// difference of 0.004 rounds to 0 and passes; one of 0.006 rounds to 1 and doesn't.
bool isSameBuff(double own, double servers) {
    return std::floor(100 * (own - servers) + 0.5) == 0;
}

}  // namespace

TALVEK_MODULE(LastBloodModule)

template <class Answer, void (LastBloodModule::*handler)(const Answer&)>
void LastBloodModule::onAnswer(const Answer& answer) {
    // Handlers wrapped in this see successes only. Basic data and morale data are registered
    // without it, because their handlers have to drop the wish to open a page even when the server
    // refuses.
    if (answer.code != SLastBResponse::SUCCESS) return processErrorCode(answer.code);
    (this->*handler)(answer);
}

// Ties page events to requests and server messages to their handlers. It also listens for the new
// day and for a login, since both make held data stale.
LastBloodModule::LastBloodModule() {
    using Self = LastBloodModule;
    using Pages = PanelLastBlood;
    using Bonus = PanelLastBloodBonus;
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_INDEX_BACK,
                [] { PVPEntranceModule::instance().showPVPEntrancePanel(); });
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_INDEX_PLAY_INTRO_CLICK, [this] {
        GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("misc", "lastBIntro"),
                                                       {this, &LastBloodModule::showPanel});
    });
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_BEGIN_FIGHT_CLICK, &Self::onUIBeginFight);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_MORALE_UP, &Self::onUIMoraleUp);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_MORALE_UP_SAVE, &Self::onUIMoraleSave);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_MORALE_UP_FILL,
                [] { NetMessageHelper::sendMsg(CLastBBuyBuff()); });
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_MORALE_UP_GIVE_UP, &Self::onUIMoraleCancel);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_MORALE_UP_BACK_CLICK,
                [] { screen().open().showLastBIndexPanel(); });
    // No wave is applied for yet. The formation answers with its own back or start event, and only
    // the start event leads to the application.
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_MORALE_UP_NEXT, [] {
        TacticalModule::instance().showPanelTactical({}, PanelTactical::PANEL_MODE_LAST_BLOOD, false);
    });
    addCallback(PanelTactical::EVENT_LAST_BLOOD_BACK_CLICK, &Self::onUITacticalBack);
    addCallback(PanelTactical::EVENT_LAST_BLOOD_START_FIGHT_CLICK, &Self::onUITacticalStartFight);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_BATTLE_REPORT_CLICK, &Self::onUIRecordClick);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_BATTLE_REPORT_CONFIRM_CLICK, &Self::onUIGetRecord);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_RANK_CLICK, &Self::onUIRankClick);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_RANK_CARD_CLICK, &Self::onUIRankShowDetail);
    addCallback(Pages::EVENT_PANEL_LAST_BLOOD_REWARD_CLICK, &Self::onUIRewardClick);
    addCallback(Bonus::EVENT_PANEL_LAST_BLOOD_BONUS_BACK_HOME, [] { screen().open(); });
    addCallback(Bonus::EVENT_PANEL_LAST_BLOOD_BONUS_CLICK, &Self::onUIRewardClaim);
    addCallback(Bonus::EVENT_PANEL_LAST_BLOOD_BONUS_RECEIVE_ALL, &Self::onUIRewardClaimAll);

    using Type = MessageType;
    addCallback(Type::S_LAST_BLOOD_BASIC_DATA_RESPONSE, &Self::onBasicData);
    addCallback(Type::S_LAST_BLOOD_BUY_TIME_RESPONSE, &Self::buyLastBloodResponse);
    addCallback(Type::S_LAST_BLOOD_GET_RECORD_RESPONSE, &Self::onGetRecord);
    addCallback(Type::S_LAST_BLOOD_MORALE_DATA_RESPONSE, &Self::onMoraleData);
    addCallback(Type::S_LAST_BLOOD_MORALE_UP_RESPONSE,
                &Self::onAnswer<SLastBMoraleUpResp, &Self::onMoraleUp>);
    addCallback(Type::S_LAST_BLOOD_SAVE_MORALE_REPONSE,
                &Self::onAnswer<SLastBSaveMoraleResp, &Self::onSaveMorale>);
    addCallback(Type::S_LAST_BLOOD_BUY_BUFF_RESPONSE, &Self::onAnswer<SLastBBuyBuffResp, &Self::onBuyBuff>);
    addCallback(Type::S_LAST_BLOOD_APPLY_RESPONSE, &Self::onAnswer<SLastBApplyResp, &Self::onApplyFight>);
    addCallback(Type::S_LAST_BLOOD_FIGHT_RESULT_RESPONSE,
                &Self::onAnswer<SLastBFightResultResp, &Self::onFightResult>);
    addCallback(Type::S_LAST_BLOOD_GET_REWARD_RESPONSE,
                &Self::onAnswer<SLastBGetRewardResp, &Self::onGetReward>);
    addCallback(Type::S_LAST_BLOOD_GET_ALL_REWARD_RESPONSE,
                &Self::onAnswer<SLastBGetAllRewardResp, &Self::onGetAllRewards>);
    addCallback(Type::S_LAST_BLOOD_RECORD_LIST_RESPONSE,
                &Self::onAnswer<SLastBRecordListResp, &Self::onRecordList>);
    addCallback(Type::S_LAST_BLOOD_RANK_LIST_RESPONSE,
                &Self::onAnswer<SLastBRankListResp, &Self::onRankList>);
    addCallback(Type::S_LAST_BLOOD_SHOW_USER_DETAIL_RESPONSE,
                &Self::onAnswer<SLastBShowUserDetailResp, &Self::onUserDetail>);
    GameDay::instance().begun(Daily::game).add({this, &Self::onNewDay});
    stage::World::current().get<UserNotices>().loggedIn.add({this, &LastBloodModule::resetAfterConnection},
                                                            UserNotices::LAST_BLOOD);
}

// Takes refusals from the server as well as those found by checks in this module. A second
// application leads back to the index page, and missing cash to a recharge offer. Other codes go
// to the table, a reward refusal after new basic data have been asked for.
void LastBloodModule::processErrorCode(int32_t code) {
    refreshUIMoraleUp();  // the page has switched its buttons off for the request
    if (code == SLastBResponse::FAIL_APPLY_FIGHT_MULTIPLE_APPLY) return showPanel();
    if (code == SLastBResponse::FAIL_REWARD_NOT_FOUND || code == SLastBResponse::FAIL_REWARD_ALREADY_RECEIVED)
        askInBackground(CLastBRequestBasicData());  // the list is out of date
    if (code != SLastBResponse::FAIL_BUY_BUFF_CASH_NOT_ENOUGH) return lastBloodRefusals().tell(code);
    auto offer = ConfirmUiData::ofTexts(StringTable::CONFIRM_TITLE_ERROR,
                                        StringTable::LAST_BLOOD_ERROR_CODE_NOT_ENOUGH_CASH);
    offer.backCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().offerRecharge(offer);
}

Screen<PanelLastBlood> LastBloodModule::screen() {
    return Screen<PanelLastBlood>(UiConstant::PANEL_LAST_BLOOD);
}

Screen<PanelLastBloodBonus> LastBloodModule::rewardScreen() {
    return Screen<PanelLastBloodBonus>(UiConstant::PANEL_LAST_BLOOD_BONUS);
}

// Null while no panel is kept. Callers check for this, so an answer that arrives then can still
// update the numbers without drawing anything.
LastBIndex* LastBloodModule::indexPage() {
    const auto panel = screen().ifKept();
    return panel ? &panel->lastBIndexPanel() : nullptr;
}

// ---------------------------------------------------------------- for other modules

void LastBloodModule::showPanel() {
    // The server's verdict on the player's level may be older than that level.
    const auto event = LastBloodManager::instance().readDesignData(eventDataId_);
    // The exchange comes last in the condition, so the flag turns true only once the level
    // suffices. If the event asks for level 30 and the flag was false at 29, the first call at
    // level 30 requests basic data again; later calls find the flag true and don't.
    if (event && User::instance().level >= event->lvCondition && !std::exchange(lvConditionFullfilled_, true))
        basicDataRequested_ = false;
    // On a line that was down, nobody has told of openings, fights and new days.
    if (!basicDataRequested_ || !GameMain::instance().link().isConnected()) return requestBasicData();
    screen().open().showLastBIndexPanel();
}

// The morale stays: the server keeps it too, and tells what an answer that got lost has changed.
void LastBloodModule::resetAfterConnection() {
    // Nothing is fetched by this alone: the cleared flags make showPanel and onUIBeginFight ask
    // again before they rely on the held data.
    basicDataRequested_ = moraleDataRequested_ = false;
    // Taken and cleared before the early return, so one uncertain application affects one
    // reconnection only.
    const bool isWaveUncertain = std::exchange(isWaveUncertain_, false);
    const auto panel = screen().ifKept();
    if (!panel) return;
    panel->lastBIndexPanel().setLastBloodNewReport(false);
    // The formation would offer another wave.
    if (isWaveUncertain && Screen<PanelTactical>(UiConstant::PANEL_TACTICAL).isShown()) return showPanel();
    // Only what the player is looking at is refreshed at once. A page that isn't shown waits until
    // it is next opened.
    if (screen().isShown() || rewardScreen().isShown()) askInBackground(CLastBRequestBasicData());
    if (screen().isShown() && panel->showsLastBMoraleUp()) askInBackground(CLastBRequestMoraleData());
}

// Reads the first event of the design data rather than eventDataId_, so it can answer before the
// server has named an event. Empty when there are no events.
std::optional<int32_t> LastBloodModule::readOpenLevel() const {
    const auto event = LastBloodManager::instance().readFirstEvent();
    return event ? std::optional(event->lvCondition) : std::nullopt;
}

// The mark is kept on the index page itself, so without a kept panel the answer is false.
bool LastBloodModule::isHaveNewInfo() const {
    const auto index = indexPage();
    return index && index->lastBloodNewReport();
}

// Counts what there is to do: 2 waves left and 3 rewards due give 5.
int32_t LastBloodModule::lastBloodAmount() const {
    return boundedCount(User::instance().lastBloodWaveLeft) + int32_t(rewards().due(pvpPtCurrent_).size());
}

// ---------------------------------------------------------------- the event

void LastBloodModule::requestBasicData(Panel wish) {
    // The answer doesn't say who asked for it, so the wish waits in a flag. onBasicData takes it,
    // and the callback given to sendMsg drops it; otherwise the answer to a later background
    // request would open the panel unasked.
    needShowMainPanel_ = wish == Panel::open;
    NetMessageHelper::sendMsg(CLastBRequestBasicData(),
                              {this, "stay away", [this] { needShowMainPanel_ = false; }});
}

// Waves, points and rewards begin anew; the hub counts them even if the player has never been here.
void LastBloodModule::onNewDay() {
    // Cleared even below the opening level, where no request follows, so that showPanel doesn't
    // rely on yesterday's numbers.
    basicDataRequested_ = false;
    const auto openLevel = readOpenLevel();
    if (openLevel && User::instance().level >= *openLevel) askInBackground(CLastBRequestBasicData());
}

void LastBloodModule::onBasicData(const SLastBBasicDataResp& answer) {
    // Taken before the code is looked at, so that a refusal uses the wish up as well.
    const bool opens = std::exchange(needShowMainPanel_, false);
    if (answer.code != SLastBResponse::SUCCESS) return lastBloodRefusals().tell(answer.code);
    User::instance().lastBloodWaveLeft = answer.waveLeft;
    PVPEntranceModule::instance().refreshHub();
    // Has to come before indexPage is asked for: on a first opening there would otherwise be no
    // page to fill.
    if (opens) screen().open().showLastBIndexPanel();
    // Without a page only the wave count for the hub is taken over. basicDataRequested_ isn't set
    // in that case, so a later showPanel asks for the rest.
    const auto index = indexPage();
    if (!index) return;

    basicDataRequested_ = true;
    eventDataId_ = answer.eventDataId;
    isActive_ = answer.isActive;
    lvCondition_ = answer.lvCondition;
    nextTime_ = answer.nextTime;
    purchasedWaveTimes_ = boundedCount(answer.purchasedWaveTimes);
    pvpPtCurrent_ = answer.pvpPtCurrent;
    pvpPtCurrentWeek_ = answer.pvpPtCurrWeek;
    wave_ = {.winTimes = boundedCount(answer.winTimesPerWave),
             .comboTimes = answer.comboWinTimesPerWave,
             .loseTimes = boundedCount(answer.loseTimesPerWave),
             .roundLeft = answer.roundLeftPerWave};
    // The claimed rewards are replaced, not added to, so that yesterday's keys don't linger. An id
    // that can't be parsed is passed over.
    claimedRewardKeys_.clear();
    for (const auto& id : answer.claimedRewardKeys) {
        if (const auto key = RewardKey::parse(id)) rewards().claim(*key);
    }
    setRewardCount(answer.rewardCount);
    refreshUIReward();
    // From now on: the minutes that the device has slept are no part of this answer's time.
    const GlobalTimer::Callback countdown{this, &LastBloodModule::timerNextEvent};
    // Without the removal every answer would add one more timer, and two of them would take 20
    // seconds off nextTime_ in 10.
    GlobalTimer::instance().removeAllCallback(countdown);
    GlobalTimer::instance().addCallback(countdown, countdownSeconds * Constant::MILLISECOND_PER_SECOND);

    // Needs isActive_ and wave_ from this answer, as it draws from both.
    showCounts();
    if (isActive_) {
        index->setLastBloodBattleState(answer.isFighting ? PanelLastBlood::INDEX_IN_BATTLE
                                                         : PanelLastBlood::INDEX_BATTLE_OPNE);
        index->setShowBloodBattleInfo(answer.isFighting);
        index->playBtnAni();
    } else {
        index->setLastBloodBattleState(PanelLastBlood::INDEX_NOT_OPNE_BATTLE);
        index->setLastBloodOpenMin(minutesToOpening());
        index->stopBtnAni();
    }
}

// From 25 the ticks lead to 15, 5 and -5, and the tick that reaches zero or less asks the server.
// As long as no answer sets nextTime_ anew, it settles at -10 and each further tick asks again.
void LastBloodModule::timerNextEvent() {
    nextTime_ = std::max(nextTime_, 0) - countdownSeconds;
    if (nextTime_ <= 0) askInBackground(CLastBRequestBasicData());
    if (const auto index = indexPage(); index && !isActive_) index->setLastBloodOpenMin(minutesToOpening());
}

// Counts the minute that has begun: 59 seconds give 1 and 60 give 2. Nothing left gives 0.
int32_t LastBloodModule::minutesToOpening() const {
    return nextTime_ > 0 ? nextTime_ / 60 + 1 : 0;
}

void LastBloodModule::showCounts() const {
    const auto index = indexPage();
    if (!index) return;
    index->setScore(pvpPtCurrent_, pvpPtCurrentWeek_);
    // A closed event shows 0, even if the user still has waves, because none can be fought then.
    index->setLastBloodTimes(isActive_ ? User::instance().lastBloodWaveLeft : 0);
    index->setLastBloodBattleInfo(wave_);
}

// ---------------------------------------------------------------- beginning, and buying a wave

void LastBloodModule::onUIBeginFight() {
    if (!lvCondition_)
        return ConfirmModule::instance().tell(StringTable::LAST_BLOOD_MSG_TITLE_HINT,
                                              StringTable::LAST_BLOOD_MSG_LEVEL_TOO_LOW);
    // Until the server has told of the new day, this is yesterday's count.
    if (User::instance().lastBloodWaveLeft <= 0) return basicDataRequested_ ? offerWave() : showPanel();
    // Once fetched, the morale is kept up to date by the answers to rolls, saves and purchases, so
    // the request is needed only for the first time and after a reconnection.
    if (moraleDataRequested_) return showMoralePage();
    // Works like needShowMainPanel_: onMoraleData takes the wish, and the callback drops it, so
    // that morale data fetched in the background don't open the page.
    needShowMoralePage_ = true;
    NetMessageHelper::sendMsg(CLastBRequestMoraleData(),
                              {this, "stay there", [this] { needShowMoralePage_ = false; }});
}

void LastBloodModule::offerWave() {
    const auto allowance = VipManager::instance().addVipTime(User::instance().vipLevel);
    // With an allowance of 3 and 2 waves bought, a third is offered; with 3 bought, the player is
    // told that none is left. A VIP level without an entry allows no purchase.
    if (!allowance || allowance->lastBloodTime <= purchasedWaveTimes_)
        return ConfirmModule::instance().tell(StringTable::LAST_BLOOD_MSG_TITLE_HINT,
                                              StringTable::LAST_BLOOD_MSG_NO_WAVE_LEFT);
    auto offer = ConfirmUiData::ofTexts(StringTable::LAST_BLOOD_MSG_TITLE_HINT,
                                        StringTable::LAST_BLOOD_TIME_NOT_ENOUGH);
    // The price is that of the next purchase, counted from 1, and goes into the offer as a
    // negative amount because it is spent.
    offer.cash = -LastBloodManager::instance().getPurchaseCost(purchasedWaveTimes_ + 1);
    // The moment of the offer is captured, so that buyWave can tell whether a new day has begun
    // while the dialog stood open.
    offer.yesCallBack = {this, "buy", [this, offered = Utility::getServerTime()] { buyWave(offered); }};
    offer.backCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().showConfirmPanel(offer);
}

// A day that has begun behind the offer has brought new waves.
void LastBloodModule::buyWave(double offered) {
    // No purchase is sent in this case; onUIBeginFight starts over and judges the counts again.
    if (GameDay::hasBegunSince(offered, Daily::game)) return onUIBeginFight();
    NetMessageHelper::sendMsg(CLastBBuyTimeRequest());
}

void LastBloodModule::buyLastBloodResponse(const SLastBBuyTimeResponse& answer) {
    if (answer.status != SLastBBuyTimeResponse::LAST_BLOOD_BUY_SUCCESS)
        return Utility::debug(*this, "No wave was bought: status " + std::to_string(answer.status));
    // The answer carries the resulting purchases, cash and waves, so they are set as they come
    // instead of being reckoned from the price.
    purchasedWaveTimes_ = boundedCount(answer.purchasedTime);
    User::instance().setCash(answer.uCash, Constant::CHANGE_CASH_TYPE_BUYLASTBLOOD);
    User::instance().lastBloodWaveLeft = answer.waveLeft;
    showCounts();
    if (const auto panel = screen().ifKept()) panel->showLastBIndexPanel();
    ConfirmModule::instance().tell(StringTable::LAST_BLOOD_PURCHASE_TIMES_TITLE,
                                   StringTable::LAST_BLOOD_PURCHASE_SUCCESS);
}

// ---------------------------------------------------------------- morale

int32_t LastBloodModule::moraleTimes() const {
    // The number of the step that is rolled next, counted from 1. With 5 steps it runs from 1 to
    // 6, where 6 means that all are saved; a higher number from the server is cut to 6.
    return std::min(morale_.times, LastBloodManager::instance().maxMoraleUpTimes() + 1);
}

bool LastBloodModule::hasMoraleStepLeft() const {
    return morale_.times <= LastBloodManager::instance().maxMoraleUpTimes();
}

void LastBloodModule::showMoralePage() {
    if (const auto panel = screen().ifKept()) panel->showLastBMoraleUpPanel();
    refreshUIMoraleUp();
}

// Draws the morale page from morale_, the design data and the user's purse, so the other methods
// change the state first and then call this. It does nothing without a kept panel, which lets
// processErrorCode call it for any refusal.
void LastBloodModule::refreshUIMoraleUp() {
    const auto panel = screen().ifKept();
    if (!panel) return;
    const auto& rules = LastBloodManager::instance();
    auto& page = panel->lastBMoraleUpPanel();
    // The current step isn't saved yet: at step 3 of 5 the page shows 2.
    page.setLastSaveAmount(moraleTimes() - 1, rules.maxMoraleUpTimes());
    page.setSaveBtnIsEnabled(moraleTimes() > 1 && hasMoraleStepLeft());
    // Behind the last step there is no entry, and the page keeps the price it has.
    if (const auto step = rules.readBuffData(moraleTimes())) page.setMoraleUpHaveMoney(step->moneyCost);
    page.setMoraleUpFillHaveCash(rules.readFillCost(morale_.total));
    page.setMoraleUpAmount(buffPercent(morale_.total), buffPercent(rules.readMaxBuff()));
    // The exchange uses the change up, so that later refreshes, such as those after a roll or a
    // refusal, don't present the same gain again.
    if (std::exchange(morale_.totalChanged, false))
        page.setSaveValue(buffPercent(morale_.totalLast), buffPercent(morale_.total - morale_.totalLast));
    page.setAddHpProperty(buffPercent(morale_.total));
    if (morale_.unsaved > 0) page.setMoraleUpProperty(buffPercent(morale_.unsaved));
    page.setCurHaveMoney(User::instance().cash(), User::instance().money());
}

// Called when a wave has ended. moraleDataRequested_ stays as it is, so the next fight starts from
// these defaults without another request.
void LastBloodModule::resetBuff() {
    morale_ = {};
    refreshUIMoraleUp();
}

void LastBloodModule::onMoraleData(const SLastBMoraleDataResp& answer) {
    const bool opens = std::exchange(needShowMoralePage_, false);
    if (answer.code != SLastBResponse::SUCCESS) return processErrorCode(answer.code);
    moraleDataRequested_ = true;
    // Steps start at 1, so a lower number is raised. total and totalLast are equal here, because
    // fetched morale is no new gain.
    morale_ = {.times = std::max(answer.moraleTimes, 1),
               .total = answer.buffTotal,
               .totalLast = answer.buffTotal,
               .unsaved = answer.buffUnsaved};
    if (opens) return showMoralePage();
    refreshUIMoraleUp();
}

void LastBloodModule::onUIMoraleUp() {
    if (!hasMoraleStepLeft()) return Utility::debug(*this, "No morale step is left to roll");
    NetMessageHelper::sendMsg(CLastBMoraleUp(), {this, &LastBloodModule::refreshUIMoraleUp});
}

void LastBloodModule::onMoraleUp(const SLastBMoraleUpResp& answer) {
    // A roll doesn't advance the step, only a save does; repeated rolls therefore cost the price
    // of the same step each time.
    const auto step = LastBloodManager::instance().readBuffData(moraleTimes());
    if (!step) return processErrorCode(SLastBResponse::FAIL_NO_BUFF_DATA);
    // The money comes first: if it can't be taken, the earlier roll stays in place and the refusal
    // is told.
    if (!User::instance().changeMoney(-std::max(step->moneyCost, 0)))
        return processErrorCode(SLastBResponse::CLIENT_ERROR_NOT_ENOUGH_MONEY);
    // A new roll replaces the one before it and isn't added to it.
    morale_.unsaved = answer.buff;
    refreshUIMoraleUp();
}

void LastBloodModule::onUIMoraleSave() {
    if (!hasMoraleStepLeft()) return Utility::debug(*this, "No morale step is left to keep");
    NetMessageHelper::sendMsg(CLastBSaveMorale());
}

void LastBloodModule::onSaveMorale(const SLastBSaveMoraleResp& answer) {
    // Only the step right after the current one is accepted: at step 2 the answer has to say 3.
    // With another number the client and the server disagree, and the morale is left as it was.
    if (answer.times != moraleTimes() + 1)
        return processErrorCode(SLastBResponse::FAIL_INTERNAL_SERVER_ERROR);
    // The old values are read before the assignment replaces them. A total of 0.25 and a roll of
    // 0.125 become a total of 0.375 with 0.25 as totalLast, which the page shows as 25 and a gain
    // of 12. The roll itself is no longer pending.
    morale_ = {.times = answer.times, .total = morale_.total + morale_.unsaved, .totalLast = morale_.total};
    refreshUIMoraleUp();
}

void LastBloodModule::onBuyBuff(const SLastBBuyBuffResp& answer) {
    const auto& rules = LastBloodManager::instance();
    const double cap = rules.readMaxBuff();
    // Both ends have to match, the own total with the server's buff before the purchase and the
    // own maximum with its buff after it. Otherwise neither morale nor cash is changed here.
    if (!isSameBuff(morale_.total, answer.buffBefore) || !isSameBuff(cap, answer.buffAfter))
        return processErrorCode(SLastBResponse::CLIENT_ERROR_BUY_BUFF_NOT_MATCH);
    // One past the last step, so that hasMoraleStepLeft is false and neither a roll nor a save is
    // sent any more.
    morale_ = {.times = rules.maxMoraleUpTimes() + 1, .total = cap, .totalLast = cap};
    // Takes the amount that the server names, not the price from readFillCost. A negative amount
    // counts as 0.
    User::instance().changeCash(-std::max(answer.costCash, 0), Constant::CHANGE_CASH_TYPE_BUYBUFF);
    refreshUIMoraleUp();
}

void LastBloodModule::onUIMoraleCancel() {
    // Drops the pending roll on the client only, without a message. The saved total and the step
    // stay, and the money for the roll isn't given back.
    morale_.unsaved = 0;
    refreshUIMoraleUp();
}

// ---------------------------------------------------------------- the wave

void LastBloodModule::onUITacticalBack(const PanelTacticalEvent& event) {
    // The formation is sent on the way back as well as on the start, so the player's changes are
    // kept either way.
    TacticalModule::instance().sendTacticalRequest(event.heros);
    screen().open();
    showMoralePage();
}

void LastBloodModule::onUITacticalStartFight(const PanelTacticalEvent& event) {
    TacticalModule::instance().sendTacticalRequest(event.heros);
    // The heroes have gone out first, so the wave is applied for with this formation. The callback
    // notes that the application may have reached the server though its answer hasn't come;
    // resetAfterConnection then leads away from the formation.
    NetMessageHelper::sendMsg(CLastBApplyFight(), {this, "lost", [this] { isWaveUncertain_ = true; }});
}

void LastBloodModule::onApplyFight(const SLastBApplyResp& answer) {
    // Records of the previous wave give way to an empty list that is held, so that onFightResult
    // can append to it.
    fightRecords_.hold({});
    User::instance().lastBloodWaveLeft = answer.waveLeft;
    // Only the rounds are named, so wins, losses and the combo go back to their defaults for the
    // new wave.
    wave_ = {.roundLeft = answer.roundLeft};

    auto& index = screen().open().showLastBIndexPanel();
    index.setLastBloodNewReport(false);
    index.setLastBloodBattleState(PanelLastBlood::INDEX_IN_BATTLE);
    index.setShowBloodBattleInfo(true);
    showCounts();
    ConfirmModule::instance().tell(StringTable::LAST_BLOOD_MSG_TITLE_APPLY_SUCCESS,
                                   StringTable::LAST_BLOOD_MSG_APPLY_SUCCESS);
}

// One message may carry several fights. Wins, losses, money, experience and points are booked for
// each of them, while combo, remaining rounds and total points are taken from the last one, whose
// figures already include the others.
void LastBloodModule::onFightResult(const SLastBFightResultResp& news) {
    User& user = User::instance();
    const SLastBFightResultInfo* latest = nullptr;
    // The news may come before any list has been fetched, and push_back needs one to add to.
    if (!fightRecords_) fightRecords_.hold({});
    for (const auto& result : news.infoList) {
        if (!result) continue;
        latest = result.get();
        fightRecords_->push_back(*result);
        // The condition picks the counter itself, so exactly one of the two goes up for each
        // fight.
        ++(result->bWin ? wave_.winTimes : wave_.loseTimes);
        user.changeMoney(result->money);
        user.changeExp(result->exp);
        user.changePvpPoint(result->pvpPoint);
        // The points for the combo come in a field of their own, beside those for the fight, so
        // both are added.
        user.changePvpPoint(result->comboPvpPt);
    }
    if (!latest) return Utility::warn(*this, "News of the wave came without a result");
    takeStanding(*latest);

    const auto index = indexPage();
    // Set before the check for remaining rounds, so that news from the middle of a wave is marked
    // too.
    if (index) index->setLastBloodNewReport(true);
    // While rounds are left the wave goes on and keeps its morale. Only the result with none left
    // opens the page for the next wave and resets the buff.
    if (latest->roundLeft > 0) return;
    // A wave may outlast the event, which then stays closed.
    if (index && isActive_) {
        index->setLastBloodBattleState(PanelLastBlood::INDEX_BATTLE_OPNE);
        index->playBtnAni();
    }
    resetBuff();
}

// Takes over where the player stands after the latest fight. The points have to be set before the
// due rewards are counted, because the count depends on them.
void LastBloodModule::takeStanding(const SLastBFightResultInfo& latest) {
    wave_.comboTimes = latest.comboWinTimes;
    wave_.roundLeft = latest.roundLeft;
    pvpPtCurrent_ = latest.pvpPtCurrent;
    pvpPtCurrentWeek_ = latest.pvpPtCurrWeek;
    hasNewRecord_ = true;
    const auto due = int32_t(rewards().due(pvpPtCurrent_).size());
    // Compared before setRewardCount stores the new number. Going from 2 due rewards to 3 redraws
    // the list, while 3 after 3 leaves it alone.
    const bool isNewCount = due != rewardCount_;  // a list that is drawn anew flickers
    setRewardCount(due);
    if (isNewCount) refreshUIReward();
    showCounts();
}

}  // namespace talvek
