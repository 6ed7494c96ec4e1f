/*
 * Runs the bonus screen: panel clicks become requests to the server, and its answers change the
 * player's record and redraw the rows. Goals and premiums are each kept in a list that is built
 * when first asked for; it has to be dropped before badges and rows are drawn, or they would show
 * the old state. Sending a claim marks nothing; the lines count as received when the response
 * comes. Mail and invitations have tabs here but are handled by their own modules.
 */
#include "talvek/bonus/bonus_module.h"

#include "stage/world.h"
#include "talvek/battle/instance_data.h"
#include "talvek/bonus/bonus_claim.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/home/home_module.h"
#include "talvek/invite/invite_data.h"
#include "talvek/invite/invite_module.h"
#include "talvek/mail/mail_module.h"
#include "talvek/msg/premium.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/bonus/panel_bonus.h"
#include "talvek/ui/home/panel_home.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {
namespace {

constexpr Screen<PanelBonus> bonusScreen(UiConstant::PANEL_BONUS);

constexpr std::size_t mostLinesInOneClaim = 20;

void addClaim(CBonusRequest& request, const std::string& bonusId, const std::string& subId, int32_t type) {
    auto& line = *request.requestInfoList.emplace_back(std::make_shared<CBonusRequestInfo>());
    line.bonusId = bonusId;
    line.subId = subId;
    line.type = type;
}

// Looks among the login bonuses alone, so an energy line of another type is requested without the
// question in claimEnergy. An unknown bonus or line gives false and goes the plain way too.
bool isLoginEnergyBonus(const BonusEvent& claim) {
    const auto& bonus = lookUp(BonusManager::instance().mapDesignData, claim.bonusId);
    return bonus && std::ranges::any_of(bonus->bonus, [&](const auto& line) {
               return line && line->id == claim.subId &&
                      line->readRewardType() == Constant::CURRENCY_TYPE_ENERGY;
           });
}

// Spares a rebuild of the list when the event can't have completed a goal. The value -1 asks for a
// rebuild in any case. Several of the types that end in the default have methods of their own,
// such as updateBonusStateOnInpour.
bool mayHaveReachedGoal(int32_t type, const std::string& chapterId) {
    const User& user = User::instance();
    switch (type) {
        case -1:
        case BonusManager::BONUS_TYPE_LOGIN:
            return true;
        case BonusManager::BONUS_TYPE_LEVEL:
            // Needs a bonus set for exactly the level the player has now: with bonuses at 5 and
            // 10, reaching 7 causes no rebuild.
            return std::ranges::any_of(BonusManager::instance().mapLevelBonus, [&](const auto& bonus) {
                return bonus.second && bonus.second->level == user.level;
            });
        case BonusManager::BONUS_TYPE_INST:
            return user.checkChapterAccompleted(chapterId, InstanceManager::INSTANCE_TYPE_NORMAL);
        case BonusManager::BONUS_TYPE_HERO_INST:
            return user.checkChapterAccompleted(chapterId, InstanceManager::INSTANCE_TYPE_HERO);
        default:
            return false;
    }
}

}  // namespace

TALVEK_MODULE(BonusModule)

BonusModule::BonusModule() {
    using Self = BonusModule;
    addCallback(PanelBonus::EVENT_PANEL_BONUS_BACK_HOME, &Self::onUIBackHome);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_CLICK, &Self::onRequestBonus);
    addCallback(PanelBonus::EVENT_PANEL_PREMIUM_CLICK, &Self::onRequestPremium);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_ITEM_INVITATION_CLICK, &Self::onInvitationRow);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_RECEIVE_ALL, &Self::onReceiveAll);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_DAY_BTN_CLICK, &Self::showDayList);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_SYSTEM_BTN_CLICK, &Self::refreshPremiumPanel);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_MAIL_BTN_CLICK, &Self::onMailTab);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_INVITATION_BTN_CLICK, &Self::onInvitationBonusBtnClick);
    addCallback(PanelBonus::EVENT_PANEL_BONUS_ENTER_INVITATION_CODE_CLICK, &Self::onEnterInvitationCode);
    addCallback(MessageType::S_BONUS_RESPONSE, &Self::onBonusResponse);
    addCallback(MessageType::S_BONUS_ERROR, &Self::onBonusError);
    addCallback(MessageType::S_PREMIUM_RESPONSE, &Self::onPremiumResponse);
    addCallback(MessageType::S_PREMIUM_ERROR, &Self::onPremiumError);
    addCallback(MessageType::S_PREMIUM_NOTIFY, &Self::onPremiumNotify);
    addCallback(MessageType::S_PREMIUM_PUSH, &Self::onPremiumPush);

    stage::World::current().get<UserNotices>().heroGained.add({this, &Self::updateBonusStateOnGetHero});
    GameDay::instance().renewed.add({this, &Self::refreshByReconnect});
    stage::World::current().get<UserNotices>().loggedIn.add({this, &BonusModule::refreshByReconnect},
                                                            UserNotices::BONUSES);
}

// ---------------------------------------------------------------- the screen and its badges

void BonusModule::showBonusPanel() {
    // The panel has to be open before the list is processed, because showDayList does nothing
    // without it.
    bonusScreen.open();
    reProcessBonusList();
}

void BonusModule::onUIBackHome() {
    HomeModule::instance().goBack();
}

void BonusModule::initPanelHomeBonusAmount() {
    // A login may have brought other design data.
    goals_ = {};
    // refresh drops the goals by itself but the premiums only if their tab is open, so they are
    // dropped here.
    premiumList_.reset();
    refresh();
}

void BonusModule::refreshByReconnect() {
    // Without a list there is nothing to renew; the next call of dayList builds it from the state
    // of that time.
    if (dayList_) refresh();
}

// Counts rows and not bonuses, so a completed bonus with two rows adds 2. It asks the bonus again
// instead of using the row's snapshot, which lets the badge rise without a rebuild of the list.
int BonusModule::completedBonuses() {
    return int(std::ranges::count_if(dayList(), [](const BonusIntegrateData& row) {
        return row.bonusData->readConditionRate(row.type) >= row.bonusData->readConditionRateMax();
    }));
}

std::int64_t BonusModule::rewardsAmount() {
    if (!bonusScreen.ifShown()) {  // the rows on show stay as they are
        // With the screen closed both lists are built anew, so the sum reflects the player's
        // present state.
        dayList_.reset();
        premiumList_.reset();
    }
    return InviteManager::instance().getInviteRewardCompletedAmount() + completedBonuses() +
           std::ssize(premiumList()) + MailModule::instance().newMailAmount();
}

void BonusModule::refreshBonusAmount() {
    stage::World::current().get<UserNotices>().rewardsChanged();
    const auto panel = bonusScreen.ifShown();
    if (!panel) return;
    panel->setDayBonusNum(completedBonuses());
    panel->setSystemBonusNum(int(premiumList().size()));
    panel->setMailBonusNum(MailModule::instance().newMailAmount());
}

// ---------------------------------------------------------------- goals

const std::vector<BonusIntegrateData>& BonusModule::dayList() {
    // The reference is valid until dayList_ is reset, so it mustn't be held across
    // reProcessBonusList or refresh.
    if (!dayList_) dayList_ = goals_.build();
    return *dayList_;
}

void BonusModule::reProcessBonusList() {
    // The list has to go first: refreshBonusAmount counts through dayList and would otherwise
    // count the old rows. Unlike refresh, this puts the goals on the panel whichever tab is open.
    dayList_.reset();
    refreshBonusAmount();
    showDayList();
}

// The player stays on his tab. The mail looks after its letters itself.
void BonusModule::refresh() {
    dayList_.reset();
    refreshBonusAmount();
    const auto panel = bonusScreen.ifShown();
    if (!panel || panel->showsMail()) return;
    redrawInPlace(*panel, [&] {
        if (panel->currentBonusType() == PanelBonus::BONUS_TYPE_DAY) showDayList();
        if (panel->currentBonusType() == PanelBonus::BONUS_TYPE_SYSTEM) refreshPremiumPanel();
        if (panel->currentBonusType() == PanelBonus::BONUS_TYPE_INVITATION) showInvitations(*panel);
    });
}

void BonusModule::showDayList() {
    const auto panel = bonusScreen.ifShown();
    if (!panel) return;
    std::vector<BonusUiData> rows;
    for (const auto& row : dayList()) {
        if (auto view = row.bonusContentData->readBonusUiData(row.type, *row.bonusData))
            rows.push_back(std::move(*view));
    }
    panel->showBonusList(std::move(rows), PanelBonus::BONUS_TYPE_DAY);
}

void BonusModule::updateBonusState(std::int32_t type, const std::string& chapterId) {
    if (mayHaveReachedGoal(type, chapterId)) reProcessBonusList();
}

void BonusModule::updateBonusStateOnGetHero(const Hero& hero) {
    const auto design = hero.readDesignData();
    if (!design || !dayList_) return;
    // Uses the row's snapshot, so a goal that was already completed when the list was made doesn't
    // cause another rebuild. A hero of quality 4 matches an open goal of 4 and not one of 3, as in
    // BonusGetHeroData::conditionCheck.
    const bool isWanted = std::ranges::any_of(*dayList_, [&](const BonusIntegrateData& row) {
        const auto* goal = dynamic_cast<const BonusGetHeroData*>(row.bonusData.get());
        return goal && !row.isCompleted() && goal->quality == design->qualityInit;
    });
    if (isWanted) reProcessBonusList();
}

void BonusModule::updateBonusStateOnBattleHero() {
    rebuildIfReached(BonusManager::BONUS_TYPE_BATTLE_HERO);
}

void BonusModule::updateBonusStateOnInpour() {
    rebuildIfReached(BonusManager::BONUS_TYPE_INPOUR);
}

void BonusModule::updateBonusStateOnCashLottery() {
    rebuildIfReached(BonusManager::BONUS_TYPE_CASH_LOTTERY);
}

// Asks the bonus itself and not the snapshot, as the player's state has changed since the list was
// made. A reached row that is still in the list keeps matching, so further calls rebuild again.
void BonusModule::rebuildIfReached(std::int32_t type) {
    const auto isReached = [type](const BonusIntegrateData& row) {
        return row.type == type && row.bonusData->conditionCheck();
    };
    if (dayList_ && std::ranges::any_of(*dayList_, isReached)) reProcessBonusList();
}

void BonusModule::onRequestBonus(BonusEvent& event) {
    CBonusRequest request;
    addClaim(request, event.bonusId, event.subId, event.type);
    if (isLoginEnergyBonus(event)) return claimEnergy(request);
    NetMessageHelper::sendMsg(request);
}

// What he has left of it may make some of the gift go to waste.
void BonusModule::claimEnergy(const CBonusRequest& request) {
    const User& user = User::instance();
    // With a maximum of 100: at 0 the claim goes out at once, at 40 the player is asked first, and
    // at 100 he is told that he can't take it and nothing is sent.
    if (user.energy() <= 0) return NetMessageHelper::sendMsg(request);

    if (user.energy() >= user.energyMax()) {
        return ConfirmModule::instance().showConfirmPanel(ConfirmUiData::ofTexts(
            StringTable::STORE_MSG_TITLE_GET_ENERGY, StringTable::STORE_MSG_ENERGY_IS_FULL_CAN_NOT_GET));
    }
    auto question =
        ConfirmUiData::ofTexts(StringTable::BONUS_MSG_TITLE_COMMON, StringTable::BONUS_MSG_ENERGY_NOT_ZERO);
    // The request is captured by copy because the caller's object is gone by the time the player
    // answers.
    question.offerConfirmOrCancel({this, "claim", [request] { NetMessageHelper::sendMsg(request); }});
    ConfirmModule::instance().showConfirmPanel(question);
}

void BonusModule::onReceiveAll() {
    const auto panel = bonusScreen.ifShown();
    if (!panel) return;
    if (panel->currentBonusType() == PanelBonus::BONUS_TYPE_DAY) receiveAllBonus();
    if (panel->currentBonusType() == PanelBonus::BONUS_TYPE_SYSTEM) receiveAllPremium();
}

// Energy beyond the maximum would be lost, so the player chooses by himself when to take it.
void BonusModule::receiveAllBonus() {
    CBonusRequest request;
    bool leavesEnergy = false;
    for (const BonusIntegrateData& row : dayList()) {
        // Goes by the snapshot in the row, so a goal reached since the last rebuild isn't
        // included. Rows beyond the limit stay in the list for another press.
        if (!row.isCompleted() || request.requestInfoList.size() == mostLinesInOneClaim) continue;
        if (row.bonusContentData->energy > 0) {
            leavesEnergy = true;
        } else {
            addClaim(request, row.bonusData->id, row.bonusContentData->id, row.type);
        }
    }
    // The hint about energy appears just when there is nothing else to claim: three ordinary lines
    // and one of energy send the three and say nothing of the fourth.
    if (!request.requestInfoList.empty()) return NetMessageHelper::sendMsg(request);
    if (leavesEnergy) {
        ConfirmModule::instance().showFastConfirmPanel(
            StringTable::inst().getStr(StringTable::BONUS_MSG_ENERGY_BY_LINE));
    }
}

void BonusModule::onBonusResponse(const SBonusResponse& answer) {
    // Marking comes before refresh, which rebuilds the list and must already find these lines
    // received.
    markReceived(User::instance().bonusData.receiveBonusIdList, answer.bonusIdToSubId);
    BonusClaim(answer).credit(Constant::CHANGE_CASH_TYPE_BONUS,
                              {this, &BonusModule::onConfirmClickBonusResult});
    refresh();  // not when the dialog is confirmed: a notice may take its place
}

void BonusModule::onConfirmClickBonusResult() {
    if (bonusScreen.ifShown()) GuideModule::instance().checkShowBonusBackHome();
}

void BonusModule::onBonusError(const SBonusError& error) {
    Utility::debug(*this, "bonus failed! code: " + std::to_string(error.code));
    // With the screen closed no rebuild is needed here, as showBonusPanel starts with one.
    if (tellBonusRefusal(error.code) && bonusScreen.ifShown()) reProcessBonusList();
}

// ---------------------------------------------------------------- premiums

const std::vector<BonusUiData>& BonusModule::premiumList() {
    if (!premiumList_) premiumList_ = PremiumManager::instance().getPremiumList();
    return *premiumList_;
}

void BonusModule::refreshPremiumPanel() {
    // Dropped even if the screen is closed, so that the count in refreshBonusAmount and later
    // totals come from a fresh list.
    premiumList_.reset();
    if (const auto panel = bonusScreen.ifShown())
        panel->showBonusList(premiumList(), PanelBonus::BONUS_TYPE_SYSTEM);
    refreshBonusAmount();
}

void BonusModule::onRequestPremium(BonusEvent& event) {
    CPremiumRequest request;
    request.premiumMap[event.bonusId] = {event.subId};
    NetMessageHelper::sendMsg(request);
}

void BonusModule::receiveAllPremium() {
    CPremiumRequest request;
    // Rows of the same premium gather under one key: A with 1, A with 2 and B with 1 become A with
    // 1 and 2, and B with 1. There is no limit per request as there is for goals.
    for (const auto& row : premiumList()) request.premiumMap[row.id].push_back(row.subId);
    if (!request.premiumMap.empty()) NetMessageHelper::sendMsg(request);
}

void BonusModule::onPremiumResponse(const SPremiumResponse& answer) {
    markReceived(User::instance().premiumData.receivedMap, answer.premiumIdToSubId);
    BonusClaim(answer).credit(Constant::CHANGE_CASH_TYPE_BONUSPREMIUM,
                              {this, &BonusModule::onPremiumConfirmClick});
    refreshPremiumPanel();
}

void BonusModule::onPremiumConfirmClick() {
    // The panel was already refreshed when the response came; this picks up what has changed while
    // the dialog was open.
    if (bonusScreen.ifShown()) refreshPremiumPanel();
}

void BonusModule::onPremiumError(const SPremiumError& error) {
    Utility::debug(*this, "premium failed! code: " + std::to_string(error.code));
    if (tellBonusRefusal(error.code)) refreshPremiumPanel();
}

void BonusModule::onPremiumNotify() {
    ConfirmModule::instance().showConfirmPanel(
        ConfirmUiData::ofTexts(StringTable::PREMIUM_NOTIFY_TITLE, StringTable::PREMIUM_NOTIFY));
}

void BonusModule::onPremiumPush(const SPremiumPush& push) {
    auto& premiums = PremiumManager::instance().mapDesignData;
    // The pushed list replaces the whole stock, so a premium that isn't in it is gone afterwards.
    // Of two with the same id the later one stays.
    premiums.clear();
    for (const auto& premium : push.list) {
        if (premium) premiums[premium->id] = premium;
    }
}

// ---------------------------------------------------------------- the other features' tabs

void BonusModule::onMailTab() {
    const auto panel = bonusScreen.ifShown();
    if (!panel) return;
    // Puts the mail's own panel into this screen before MailModule is asked to show its list.
    panel->showMailList(UIMain::instance().getClientPanel(UiConstant::PANEL_MAIL));
    MailModule::instance().showMailList();
}

void BonusModule::onInvitationBonusBtnClick() {
    InviteModule::instance().loadInviteRequest();
    // Draws at once from what InviteManager holds and doesn't wait for the request above to be
    // answered.
    if (const auto panel = bonusScreen.ifShown()) showInvitations(*panel);
    refreshBonusAmount();
}

void BonusModule::showInvitations(PanelBonus& panel) const {
    using Code = PanelBonus::InvitationCode;
    // Without an inviter the panel is told that a code is wanted. onEnterInvitationCode goes by
    // the same test, so the two have to change together.
    panel.showBonusList(InviteManager::instance().getInviteRewardList(), PanelBonus::BONUS_TYPE_INVITATION,
                        User::instance().inviterId.empty() ? Code::wanted : Code::entered);
}

void BonusModule::onEnterInvitationCode() {
    if (User::instance().inviterId.empty()) InviteModule::instance().showPanel();
}

void BonusModule::onInvitationRow(BonusEvent& event) {
    InviteModule::instance().receiveRewardRequest(event.bonusId);
}
}  // namespace talvek
