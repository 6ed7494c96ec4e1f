/*
 * Fills the office pages from `User` and the design data, sends the player's requests, and applies
 * the answers. A click on salary, promotion or patrol only sends a message; `User` changes when
 * the answer arrives. The answer handlers first tell the outcome and update `User`, then call
 * `showRankPanel`, so that the page is drawn from the new state. The offers for patrols are worked
 * out afresh at each drawing from the counts and times in `User`.
 */
#include "talvek/rank/rank_module.h"

#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/rank.h"
#include "talvek/rank/rank_data.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/card_prop_info_data.h"
#include "talvek/ui/officialrank/panel_official_rank.h"
#include "talvek/ui/officialrank/panel_parade_result.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(RankModule)

namespace {

using Promotion = SRankPromoteResponse;
using Patrol = SRankPatrolResponse;

// Success has a line here because `onPromoteResponse` passes on whatever status it gets. The two
// tables below hold refusals alone, since a salary or a patrol that succeeds shows its rewards
// instead.
const StatusTable promotionOutcomes(
    StringTable::RANK_MSG_TITLE,
    {
        {Promotion::SUCCESS, StringTable::RANK_PROMOTE_SUCCESS},
        {Promotion::FAIL_CONDITION_USER_LEVEL_NOT_ENOUGHT, StringTable::RANK_ERROR_USER_LEVEL_NOT_ENOUGHT},
        {Promotion::FAIL_CONDITION_MONEY_NOT_ENOUGHT, StringTable::RANK_ERROR_MONEY_NOT_ENOUGHT},
        {Promotion::FAIL_CONDITION_PVP_POINT_NOT_ENOUGHT, StringTable::RANK_ERROR_PVP_POINT_NOT_ENOUGHT},
    });
const StatusTable salaryRefusals(StringTable::RANK_SALARY_MSG_TITLE,
                                 {
                                     {SRankGainSalaryResponse::STATUS_FAIL_ALREADY_GAIN,
                                      StringTable::RANK_SALARY_ERROR_ALREADY_GAIN},
                                 });
const StatusTable patrolRefusals(
    StringTable::RANK_PATROL_MSG_TITLE,
    {
        {Patrol::STATUS_FAIL_AMOUNT_NOT_ENOUGH, StringTable::RANK_PATROL_ERROR_AMOUNT_NOT_ENOUGH},
        {Patrol::STATUS_FAIL_CASH_NOT_ENOUGH, StringTable::RANK_PATROL_ERROR_CASH_NOT_ENOUGH},
        {Patrol::STATUS_FAIL_TIME_NOT_ENOUGH, StringTable::RANK_PATROL_ERROR_TIME_NOT_ENOUGH},
        {Patrol::STATUS_FAIL_PATROL_DATA_ERROR, StringTable::RANK_PATROL_ERROR_PATROL_DATA},
    });

// An office that the design data doesn't know has no name and gives nothing.
std::shared_ptr<const RankData> ownOffice() {
    // The empty record lets callers use the result without a null check. Its salary is empty, its
    // patrol amount 0 and its boxes null, so neither kind of patrol comes out as possible.
    const auto office = User::instance().rankData();
    return office ? office : std::make_shared<RankData>();
}

std::shared_ptr<const RankData> nextOffice() {
    // The test keeps `rank + 1` from overflowing. Null means that there is no higher office, which
    // hides the promotion button and keeps the promotion page closed.
    const std::int32_t rank = User::instance().rank;
    return rank < INT32_MAX ? RankManager::instance().readRankData(rank + 1) : nullptr;
}

CardPropInfoData bonusSheet(const RankData& office) {
    // Hit points, attack, armour, the four rates and the two user bonuses are copied; critical
    // damage and the anti-critical values are not.
    CardPropInfoData sheet;
    sheet.propHp = office.addHeroHp;
    sheet.propAttackPhysical = office.addHeroPhysicalAttack;
    sheet.propAttackMagical = office.addHeroMagicalAttack;
    sheet.propArmorPhysical = office.addHeroPhysicalArmor;
    sheet.propArmorMagical = office.addHeroMagicalArmor;
    sheet.propDodgeRate = office.addHeroDodgeRate;
    sheet.propHitRate = office.addHeroHitRate;
    sheet.propCriticalRate = office.addHeroCriticalChance;
    sheet.propCommandingPt = office.addUserCommanding;
    sheet.propEnergyMax = office.addUserEnergyMax;
    return sheet;
}

std::int32_t salaryIn(const RankData& office, std::int32_t currency) {
    // Gives 0 when no line pays in this currency. Lines of the same currency aren't added up: the
    // last one counts, so 500 followed by 200 gives 200.
    std::int32_t amount = 0;
    for (const auto& line : office.salary) {
        if (line && line->type == currency) amount = line->amountMin;
    }
    return amount;
}

// The last five seconds count as over.
int patrolMinutesLeft(double lastTime, std::int32_t cooldownMinutes) {
    // All in milliseconds, on the server's clock, so a wrong clock on the player's machine doesn't
    // shift the wait.
    const double left =
        lastTime + cooldownMinutes * Constant::MILLISECOND_PER_MINUTE - Utility::getServerTime();
    const double seconds = left / Constant::MILLISECOND_PER_SECOND;
    // Rounded up, so that a wait still running never reads as 0, which callers take to mean ready.
    // 61 seconds give 2 minutes, 6 seconds give 1, and 5 seconds or a time already past give 0.
    return seconds > 5 ? toInteger(std::ceil(seconds / 60)) : 0;
}

std::int32_t freePatrolsLeft() {
    // Subtracted as doubles, which hold the difference of two 32-bit numbers exactly where
    // integers could overflow. An office with 3 patrols of which 1 is made leaves 2; the result is
    // negative if more were made than the office allows.
    return toInteger(double(ownOffice()->patrolAmount) - User::instance().patrolAmount);
}

std::int32_t cashPatrolsLeft() {
    const User& user = User::instance();
    // The daily limit comes from the VIP level, not from the office as with free patrols.
    return toInteger(double(RankManager::instance().getMaxRankTime(user.vipLevel)) - user.patrolCashAmount);
}

bool hasPatrols(const std::shared_ptr<RandomBox>& libraries) {
    return libraries && libraries->size() > 0;
}

PatrolOffer freePatrolOffer() {
    const User& user = User::instance();
    // The count is set before the early return, so the page can still show it when no patrol is
    // possible.
    PatrolOffer offer{.left = freePatrolsLeft()};
    if (offer.left <= 0 || !hasPatrols(ownOffice()->patrolLibIds)) return offer;
    const auto& options = RankManager::instance().options;
    offer.minutes =
        patrolMinutesLeft(user.patrolLastTime, options ? lookUp(options->patrolTimes, user.patrolAmount) : 0);
    offer.isPossible = offer.minutes == 0;
    return offer;
}

PatrolOffer cashPatrolOffer() {
    const User& user = User::instance();
    // With none made yet this finds the first step, which gives both the price and the wait. When
    // the steps run out the offer is left at its defaults, without even a count.
    const auto step = lookUp(RankManager::instance().cashPatrols, user.patrolCashAmount);
    if (!step) return {};
    PatrolOffer offer{.left = cashPatrolsLeft(), .cash = step->costCash};
    // Price and count stay in the offer although the office has no paid patrols to make.
    if (!hasPatrols(ownOffice()->cashPatrolLibIds)) return offer;
    offer.minutes = patrolMinutesLeft(user.patrolCashLastTime, step->intervalTime);
    // The count is tested last, so the minutes are filled in even when none are left. With an
    // interval of 30 minutes and the last patrol 10 minutes ago, `minutes` is 20 and the patrol
    // isn't possible. The player's cash isn't compared with the price; the server answers that
    // with a refusal of its own.
    offer.isPossible = offer.minutes == 0 && offer.left > 0;
    return offer;
}

// Nothing is counted or paid here. `applyPatrol` does that, going by the type named in the answer
// rather than the one sent.
void goOnPatrol(CRankPatrolRequest::Type type) {
    CRankPatrolRequest request;
    request.type = type;
    NetMessageHelper::sendMsg(request);
}

// The server's records go with the lines of the design data, one by one.
void grantInOrder(RewardGrant& grant, const RewardGrant::Lines& lines,
                  const std::vector<std::shared_ptr<SUserRewardInfo>>& infos) {
    // The records set the length: lines without a record are not granted, and a record beyond the
    // last line is passed on with a null line.
    for (std::int32_t index = 0; index < std::ssize(infos); ++index)
        grant.add(lookUp(lines, index), infos[index].get());
}

constexpr Screen<PanelOfficialRank> officeScreen(UiConstant::PANEL_OFFICIALRANK);
constexpr Popup<PanelParadeResult> patrolResult(UiConstant::PANEL_PARADE_RESULT);

}  // namespace

RankModule::RankModule() {
    using Panel = PanelOfficialRank;
    using Self = RankModule;
    // The index and promotion pages belong to one panel, so going back from promotion redraws the
    // index instead of closing the screen.
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_INDEX_BACK_CLICK, &Self::onUIClickBackHome);
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_RECEIVE_CLICK,
                [] { NetMessageHelper::sendMsg(CRankGainSalaryRequest()); });
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_PROMOTION_CLICK, &Self::onUIClickPromotion);
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_CONFIRM_PROMOTION_CLICK,
                [] { NetMessageHelper::sendMsg(CRankPromoteRequest()); });
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_PROMOTION_BACK_CLICK, &Self::showRankPanel);
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_FREE_PARADE_CLICK,
                [] { goOnPatrol(CRankPatrolRequest::TYPE_FREE); });
    addCallback(Panel::EVENT_PANEL_OFFICIALRANK_PARADE_CLICK,
                [] { goOnPatrol(CRankPatrolRequest::TYPE_CASH); });
    addCallback(PanelParadeResult::EVENT_PANEL_PARADE_RESULT_CLICK_CONFIRM, &Self::onUIClickParadeResult);
    addCallback(MessageType::S_RANK_PROMOTE_RESPONSE, &Self::onPromoteResponse);
    addCallback(MessageType::S_RANK_GAIN_SALARY_RESPONSE, &Self::onGainSalaryResponse);
    addCallback(MessageType::S_RANK_PATROL_RESPONSE, &Self::onPatrolResponse);
    // `refreshPages` does nothing while the office isn't shown, so the new day may begin on any
    // other screen.
    GameDay::instance().renewed.add({this, &Self::refreshPages});
}

// ---------------------------------------------------------------- the pages

void RankModule::showRankPanel() {
    // The screen must be opened first, because `refreshIndex` leaves at once when the panel isn't
    // shown.
    officeScreen.open().showOfficialRankIndex();
    refreshIndex();
}

// Salary and patrols come back while the player looks at them, and a promotion may have succeeded without his
// having heard of it.
void RankModule::refreshPages() {
    // The index is filled even while the promotion page is up, so it is current when the player
    // goes back.
    refreshIndex();
    const auto panel = officeScreen.ifShown();
    if (!panel || !panel->showsOfficialRankPromotion()) return;
    // If the player turns out to hold the highest office already, there is nothing left to promote
    // to and the index takes the page's place.
    nextOffice() ? onUIClickPromotion() : showRankPanel();
}

void RankModule::refreshIndex() {
    const auto panel = officeScreen.ifShown();
    if (!panel) return;
    const User& user = User::instance();
    const auto office = ownOffice();
    auto& page = panel->officialRankIndex();
    page.setHavePvpPoint(user.pvpPoint());
    page.setOfficialRankName(office->levelName, office->name);
    page.setOfficialRankAddProp(bonusSheet(*office));
    // The amounts are shown in any case; the last argument also needs an office with salary lines,
    // so an unknown office offers nothing to collect.
    page.setOfficialRankReceiveSalary(salaryIn(*office, Constant::CURRENCY_TYPE_MONEY),
                                      salaryIn(*office, Constant::CURRENCY_TYPE_CASH),
                                      user.salaryEnable() && !office->salary.empty());
    page.setFreeParade(freePatrolOffer());
    page.setCashParade(cashPatrolOffer());
    page.setParadeText(office->patrolDescription);
    // Depends on there being a next office, not on its conditions, which the promotion page sets
    // against what the player has.
    page.setPromotionBtnIsVisible(nextOffice() != nullptr);
}

std::int32_t RankModule::paradeAmount() const {
    // A negative count of one kind lowers the sum: -1 free and 3 paid give 2. Added as doubles, so
    // the sum can't overflow.
    return toInteger(double(freePatrolsLeft()) + cashPatrolsLeft());
}

void RankModule::onUIClickBackHome() {
    HomeModule::instance().showPanelHome();
    officeScreen.drop();
}

void RankModule::onUIClickPromotion() {
    const auto office = ownOffice(), next = nextOffice();
    // Tested before the screen is opened. `refreshPages` comes through here too, to redraw the
    // page with current numbers.
    if (!next) return;
    const User& user = User::instance();
    auto& page = officeScreen.ensureOpen().showOfficialRankPromotion();
    page.setOfficialRankCurName(office->levelName, office->name);
    page.setOfficialRankNextName(next->levelName, next->name);
    page.setofficialRankCurAddProp(bonusSheet(*office));
    page.setofficialRankNextAddProp(bonusSheet(*next));
    // In each pair the player's own value stands first and the required one second: 120 points
    // held of 300 needed is {120, 300}.
    page.setOfficialRankPromotion({user.pvpPoint(), next->conditionPvpPoint},
                                  {user.money(), next->conditionMoney},
                                  {user.level, next->conditionUserLevel});
}

void RankModule::onUIClickParadeResult() {
    patrolResult.hide();
}

// ---------------------------------------------------------------- the answers

void RankModule::onPromoteResponse(const SRankPromoteResponse& answer) {
    promotionOutcomes.tell(answer.status);
    if (answer.status == Promotion::SUCCESS) applyPromotion(answer);
    // A refusal also leads back to the index, redrawn from the current state.
    showRankPanel();
}

void RankModule::applyPromotion(const SRankPromoteResponse& answer) {
    User& user = User::instance();
    // The answer names the office by id, while `User` keeps its level. This must come before
    // `setEnergy`, or the top bar would follow with the old title. An unknown id leaves the rank
    // as it was, but the balances and counts below are taken over all the same.
    if (const auto office = lookUp(RankManager::instance().mapDesignData, answer.rankId)) {
        user.rank = office->level;
    } else {
        Utility::warn(*this, "A promotion to the unknown rank " + answer.rankId);
    }
    user.setEnergy(answer.energy);  // the top bar follows, with the new title and maximum
    user.setMoney(answer.money);
    user.patrolAmount = boundedCount(answer.patrolAmount);
    user.patrolCashAmount = boundedCount(answer.patrolCashAmount);
}

void RankModule::onGainSalaryResponse(const SRankGainSalaryResponse& answer) {
    if (answer.status == SRankGainSalaryResponse::STATUS_SUCCESS) {
        // Set before `showRankPanel` asks `salaryEnable` again. The time is the server's, not the
        // local one.
        User::instance().salaryLastTime = answer.time;
        RewardGrant grant;
        grantInOrder(grant, ownOffice()->salary, answer.rewardInfos);
        GameUtil::showRewardResult(grant, StringTable::inst().getStr(StringTable::RANK_SALARY_MSG_TITLE));
    } else {
        salaryRefusals.tell(answer.status);
    }
    showRankPanel();
}

void RankModule::onPatrolResponse(const SRankPatrolResponse& answer) {
    if (answer.status == Patrol::STATUS_SUCCESS) {
        applyPatrol(answer);
    } else {
        patrolRefusals.tell(answer.status);
    }
    showRankPanel();
}

// What the design data doesn't know is left out; the patrol has been made and paid all the same.
void RankModule::applyPatrol(const SRankPatrolResponse& answer) {
    RewardGrant grant;
    std::shared_ptr<PatrolEventData> event;
    // An unknown library leaves both the grant and the event empty, so the one warning below
    // covers a missing library as well as a missing event.
    if (const auto library = RankManager::instance().readPatrolData(answer.patrolLibId)) {
        grantInOrder(grant, library->basicRewards, answer.basicRewardInfos);
        // A patrol may come without a random reward.
        if (const auto& drawn = answer.randomRewardInfo)
            grant.add(library->readRandomRewardData(drawn->rewardId), drawn.get());
        event = library->readPatrolEventData(answer.eventId);
    }
    if (!event)
        Utility::warn(*this, "An unknown event on patrol: " + answer.patrolLibId + " " + answer.eventId);

    User& user = User::instance();
    // The answer's type decides which count and which waiting time move on; the two kinds don't
    // delay each other. The count goes up by one here, whereas a promotion replaces both counts
    // with the server's.
    if (answer.type == CRankPatrolRequest::TYPE_FREE) {
        user.patrolAmount = boundedCount(user.patrolAmount) + 1;
        user.patrolLastTime = answer.time;
    } else if (answer.type == CRankPatrolRequest::TYPE_CASH) {
        user.patrolCashAmount = boundedCount(user.patrolCashAmount) + 1;
        user.patrolCashLastTime = answer.time;
    }
    // The balance is replaced by the server's, not reduced by the price, and this is done after
    // free patrols too.
    user.setCash(answer.cash, Constant::CHANGE_CASH_TYPE_RANKCASHPATROL);

    std::vector<ShareCardData> rewards;
    for (const auto& line : grant.totals()) rewards.push_back(line->readShareCardData());
    auto& result = patrolResult.panel();
    // The popup is filled before it is shown. Without an event the picture and text are blank, but
    // the rewards are still listed.
    result.setPicResId(event ? event->image : "");
    result.setContent(rewards, event ? event->description : "");
    patrolResult.show();
}

}  // namespace talvek
