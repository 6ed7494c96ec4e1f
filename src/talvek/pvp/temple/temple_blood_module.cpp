/*
 * Leads the player through the temple floor by floor: asks the server for the state of the run,
 * shows it, starts the fight, opens the box and sells further runs. Each accepted state goes
 * through initPanel and showState, and later steps rest on what they store, such as the floor's id
 * for the fight and the box, and the number of floors for the end of the run. A fight's answer is
 * stored first, then played, and its outcome is shown in onUIFightEnds. The counts of runs and
 * revivals are kept in User and replaced by the server's figures, not counted up here.
 */
#include "talvek/pvp/temple/temple_blood_module.h"

#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/background_request.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/game_util.h"
#include "talvek/hero/hero.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/pvp/temple/temple_blood_data.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/fight/panel_fight_result.h"
#include "talvek/ui/pvp/temple/temple_index.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/tactical/team_grid.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

namespace {

constexpr Screen<PanelTemple> templeScreen(UiConstant::PANEL_TEMPLE);

// The length of the price list is the number of runs that can be bought: a list of three prices
// allows three. A VIP level without an allowance sells none.
int32_t templeRunsForSale() {
    const auto allowance = VipManager::instance().readAddTime(User::instance().vipLevel);
    return allowance ? int32_t(allowance->buytempleTimeConst.size()) : 0;
}

// The price depends on how many runs were bought already, so that count must be up to date in User
// before this is called.
int32_t nextTempleRunPrice() {
    const User& user = User::instance();
    return VipManager::instance().readTempleInstCost(user.boughtTempleBattleTimes, user.vipLevel);
}

// Asked while `User` still has the revivals from before this state.
PanelTemple::ChallengeType readChallengeType(const SInitUserTempleResponse& state) {
    const User& user = User::instance();
    const auto& rules = TempleBloodManager::instance();
    if (state.usedLastResuTime) return PanelTemple::TYPE_COMMON_CHALLENGE;
    if (user.usedResurgenceTimes >= rules.resurgenceTimes && !state.lastBattleStatus)
        return PanelTemple::TYPE_HAVE_NEW_CHALLENGE;
    // Summed in 64 bits, so that two large counts can't overflow before the used runs are taken
    // off.
    const int64_t runsLeft =
        int64_t{user.boughtTempleBattleTimes} + rules.freeBattleTimes - user.usedBattleTimes;
    if (runsLeft >= 0 || templeRunsForSale() == 0) return PanelTemple::TYPE_COMMON_CHALLENGE;
    // With three runs for sale, a player who has bought two is offered another, and one who has
    // bought three is not.
    return user.boughtTempleBattleTimes < templeRunsForSale() ? PanelTemple::TYPE_BUY_NEW_CHALLENGE
                                                              : PanelTemple::TYPE_NO_NEW_CHALLENGE;
}

TempleFloorUiData readFloorUiData(const SInitUserTempleResponse& state) {
    TempleFloorUiData view;
    for (const auto& record : state.tacticalSlots) {
        if (!record) continue;
        Hero guard;
        guard.initByMsgData(*record);
        // A guard whose hero isn't in the design data is left out, so the view may have fewer
        // guards than the state has slots.
        if (guard.readDesignData()) view.guards.push_back(guard.readHeroUiData());
    }
    // An unknown floor id leaves the treasure empty, and the guards are still shown.
    if (const auto floor =
            TempleBloodManager::instance().readTempleBloodInstanceDataById(state.currTempleInstId)) {
        for (const auto& reward : floor->showDropItemList) {
            if (reward) view.treasure.push_back(reward->readShareCardData());
        }
    }
    return view;
}

}  // namespace

TALVEK_MODULE(TempleBloodModule)

TempleBloodModule::TempleBloodModule() {
    using Self = TempleBloodModule;
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_START_CHALLENGE_CLICK, &Self::onClickStartChallenge);
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_RECEIVE_REWARDS_CLICK, &Self::onClickReceiveRewards);
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_START_NEXT_CHALLENGE_CLICK,
                &Self::onClickStartNextChallenge);
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_START_NEW_CHALLENGE_CLICK,
                &Self::onClickStartNewChallenge);
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_BUY_NEW_CHALLENGE_CLICK, &Self::onBuyTempleTime);
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_BACK, &Self::onClickBackButton);
    addCallback(PanelTemple::EVENT_PANEL_TEMPLE_INDEX_PLAY_INTRO_CLICK, [] {
        GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("misc", "templeIntro"));
    });
    // The buttons above only ask or open a panel. What the server has decided arrives through
    // these four handlers.
    addCallback(MessageType::S_INIT_TEMPLE_PANEL_RESPONSE, &Self::initPanel);
    addCallback(MessageType::S_TEMPLE_BEGIN_FIGHT_RESPONSE_MSG, &Self::templeBattleResponse);
    addCallback(MessageType::S_USER_GET_REWARD_RESPONSE, &Self::uGetTempleRewardResponse);
    addCallback(MessageType::S_BUY_BATTLE_TIME_RESPONSE, &Self::templeBuyTimeResponse);
    // Runs and their prices begin anew; or the server has done what the player doesn't know of.
    const stage::Callback<void()> askAgain(
        this, "ask again", [] { askAgainForScreen(templeScreen.id(), CInitUserTempleRequest()); });
    GameDay::instance().begun(Daily::midnight).add(askAgain);
    stage::World::current().get<UserNotices>().answerLost.add(askAgain);
}

// ---------------------------------------------------------------- the state of the run

TempleIndex& TempleBloodModule::showPage() {
    return templeScreen.open().showTempleIndex();
}

void TempleBloodModule::showTemplePanel() {
    // A plain visit shows the current floor. Without this, a flag left from an earlier step to the
    // next floor would make showState present the state as a move onward.
    onClickNextInstanceBut_ = false;
    initRequest();
}

void TempleBloodModule::initRequest(Run run) {
    showPage().playChallengeWinOrLose();
    CInitUserTempleRequest request;
    // Only the start of a new run sets this. Other requests read the run as it stands.
    request.isInitNewBattle = run == Run::fresh;
    NetMessageHelper::sendMsg(request);
}

void TempleBloodModule::initPanel(const SInitUserTempleResponse& state) {
    auto& page = showPage();
    if (state.status == SInitUserTempleResponse::SUCCESS) {
        showState(page, state);
    } else {
        Utility::debug(*this, "No state of the temple: status " + std::to_string(state.status));
    }

    User& user = User::instance();
    // An answer without hero slots leaves the team alone. Otherwise the list is emptied first, and
    // setTeamMember then cuts the records to the same length, so a shorter team leaves no old
    // members behind.
    if (!state.heroSlots.empty()) user.tHeroSlots.clear();
    for (std::size_t slot = 0; slot < state.heroSlots.size(); ++slot) {
        const auto& hero = state.heroSlots[slot];
        // A hero with no health left is stored as an empty slot, so the slots after him keep their
        // numbers.
        setTeamMember(slot, hero && hero->hpCurr > 0 ? hero : nullptr);
    }
    // Written last, because showState compares the new count with the one still held here. Moved
    // above that call, it would make both equal and a lost revival would never be reported.
    user.usedResurgenceTimes = boundedCount(state.usedResurgenceTimes);
}

void TempleBloodModule::showState(TempleIndex& page, const SInitUserTempleResponse& state) {
    User& user = User::instance();
    instId_ = state.currTempleInstId;
    totalInstanceCount_ = state.totalInstCount;
    isShowTacticalFriendPanel_ = state.isShowTacticalFriendPanel;
    isNewBattle_ = state.isNewBattle;
    user.uTempleInstanceStatus = state.tInstanceInfo;
    // Both counts must be stored before the price and the challenge type are worked out below,
    // since those are read from User and not from the state.
    user.usedBattleTimes = boundedCount(state.usedBattleTime);
    user.boughtTempleBattleTimes = boundedCount(state.boughtTempleBattleTimes);

    const int32_t floor = boundedCount(state.currInstIndex),
                  revivalsUsed = boundedCount(state.usedResurgenceTimes);
    page.setTempleName(StringTable::inst().getStr(
        StringTable::TEMPLE_PANEL_NAME,
        {{"[$currentIndex]", floor}, {"[$currentIndex2]", floor}, {"[$totalCount]", state.totalInstCount}}));
    // While a box is waiting, the page shows the success instead of guards, price and challenge
    // type.
    if (state.isShowRewards) {
        page.showSuccessAni();
    } else {
        // The player came by the button for the next floor, so the page gets both numbers: on
        // arriving at floor 4 it is told 3 and 4.
        if (onClickNextInstanceBut_) {
            page.showNextChallengeInfo(readFloorUiData(state), floor - 1, floor);
        } else {
            page.showCurChallengeInfo(readFloorUiData(state));
        }
        page.setBuyChallengeCash(nextTempleRunPrice());
        page.setChanllengeType(readChallengeType(state));
    }
    // With 3 revivals allowed and 1 used, 2 are left. If User still has 0 used at this point, one
    // was just lost.
    page.setLastChanllengeChances(boundedCount(TempleBloodManager::instance().resurgenceTimes) - revivalsUsed,
                                  user.usedResurgenceTimes < revivalsUsed ? TempleIndex::Revival::justLost
                                                                          : TempleIndex::Revival::unchanged);
    page.setCurChanllengeNo(floor);
    page.setFightNumber(state.fightingNumber);
}

// Keeps the hero ids in User and the records here at the same length, so that one slot number fits
// both. A null hero empties the slot: its id becomes an empty string.
void TempleBloodModule::setTeamMember(std::size_t slot, std::shared_ptr<SHeroInfo> hero) {
    auto& heroIds = User::instance().tHeroSlots;
    heroIds.resize(std::max(heroIds.size(), slot + 1));
    teamRecords_.resize(heroIds.size());
    heroIds[slot] = hero ? hero->id : "";
    teamRecords_[slot] = std::move(hero);
}

std::shared_ptr<SHeroInfo> TempleBloodModule::readTeamRecord(int slot) const {
    return lookUp(teamRecords_, slot);
}

void TempleBloodModule::onClickBackButton() {
    PVPEntranceModule::instance().showPVPEntrancePanel();
    // The panel is cleared before the screen is dropped, while there is still a panel to reach.
    if (const auto panel = templeScreen.ifKept()) panel->clearPanel();
    templeScreen.drop();
}

// ---------------------------------------------------------------- a floor's fight

void TempleBloodModule::onClickStartChallenge() {
    // The last state says whether the player may choose a reinforcement first. If not, the team
    // panel opens with no reinforcement's id.
    if (!isShowTacticalFriendPanel_) return showTeamPanel({});
    TacticalModule::instance().showPanelReinforcement();
}

void TempleBloodModule::showTeamPanel(const std::string& reinforcementHeroId) {
    // The panel gets two ways on: one sends the start of the fight, the other returns to the
    // temple and asks for its state anew.
    PVPEntranceModule::instance().showCommonTacticalPanel(
        {this, &TempleBloodModule::sendTempleBloodStartMsg}, {this, &TempleBloodModule::showTemplePanel},
        PVPEntranceModule::TYPE_TEMPLE_BLOOD, reinforcementHeroId);
}

void TempleBloodModule::sendTempleTacticalRequest(const std::vector<std::string>& heroIds) {
    const auto request = std::make_shared<CChangeBattleArrayRequest>();
    request->tacticalList = heroIds;
    // The campaign shares these places, and needs all six of them however small the temple's team is.
    request->tacticalList.resize(TeamGrid::TEAM_NUM);
    // The player's own slots change at once, without waiting for an answer, and get the same
    // padded list that is sent.
    User::instance().setTacticalSlots(request->tacticalList);
    GameMain::instance().link().sendMsg(request);
}

// The floor and the new-run mark come from the last state shown, so a state must have been
// accepted before a fight can be asked for.
void TempleBloodModule::sendTempleBloodStartMsg() {
    CTempleBeginFightRequest request;
    request.currInstanceId = instId_;
    request.isNewTempleBattle = isNewBattle_;
    FightScreen::instance().ask(request);
}

void TempleBloodModule::templeBattleResponse(const STempleBeginFightResponse& answer) {
    if (answer.bResult != STempleBeginFightResponse::SUCCESS) {
        FightScreen::instance().refuse();
        return Utility::debug(*this, "No fight in the temple: result " + std::to_string(answer.bResult));
    }
    User& user = User::instance();
    user.usedBattleTimes = boundedCount(answer.usedBattleTime);
    user.usedResurgenceTimes = boundedCount(answer.usedResurgenceTime);
    // The status is filed under the floor that was last shown, which is the one the request named.
    user.uTempleInstanceStatus[instId_] = answer.status;
    for (std::size_t slot = 0; answer.uInfo && slot < answer.uInfo->tacticalSlots.size(); ++slot) {
        // Only filled slots are taken over here. An empty one keeps its member, unlike in
        // initPanel, where it clears the slot.
        if (const auto& hero = answer.uInfo->tacticalSlots[slot]) setTeamMember(slot, hero);
    }
    if (!answer.reinforcementId.empty())
        ReinforcementManger::instance().removeReinforcement(answer.reinforcementId);

    const auto& record = answer.record;
    // With no record there is nothing to play. The fight screen is released as for a refusal, but
    // the outcome still counts and is shown directly.
    if (!record) {
        FightScreen::instance().refuse();
        return onUIFightEnds(answer.status);
    }
    auto& fight = CommonFightModule::instance();
    // Set before the fight is entered, so the end finds its callback. The outcome is copied into
    // it, because the answer is only a reference and the callback runs later.
    fight.cbFinished = {this, "fight ends", [this, isWon = answer.status] { onUIFightEnds(isWon); }};
    fight.enterFight(record->selfInfos, record->enemyInfos, answer.status, record->sequence,
                     record->leaderSequence, record->maxRound);
}

void TempleBloodModule::onUIFightEnds(bool isWon) {
    auto& page = showPage();
    if (isWon) {
        page.showSuccessAni();
        if (isSuccess()) page.setChallengeWinOrLose(TempleIndex::Banner::cleared);
        return;
    }
    // The count was already updated by templeBattleResponse, so this fight's loss is included. The
    // failed banner is for a run whose revivals are all used.
    if (User::instance().usedResurgenceTimes == TempleBloodManager::instance().resurgenceTimes)
        page.setChallengeWinOrLose(TempleIndex::Banner::failed);
    onClickNextInstanceBut_ = false;
    FightModule::instance().isTempleModule = true;
    PanelFightResult::showResult(FightResultData());
}

// The run is complete when its last floor is cleared. Floors count from 1, so in a temple of 15
// floors the last one has index 15. A floor missing from the design data counts as not cleared.
bool TempleBloodModule::isSuccess() const {
    const auto last = TempleBloodManager::instance().readTempleInstByIndex(totalInstanceCount_);
    return last && !last->id.empty() && lookUp(User::instance().uTempleInstanceStatus, last->id);
}

// ---------------------------------------------------------------- the box, and the way on

void TempleBloodModule::onClickReceiveRewards() {
    // Nothing is asked for until the floor is marked as cleared in User, which a state or a
    // fight's answer does.
    if (!lookUp(User::instance().uTempleInstanceStatus, instId_))
        return Utility::debug(*this, "The floor " + instId_ + " isn't cleared");
    CUserGetTempleRewardRequest request;
    request.instId = instId_;
    NetMessageHelper::sendMsg(request);
}

void TempleBloodModule::uGetTempleRewardResponse(const SUserGetTempleRewardResponse& answer) {
    const auto floor = TempleBloodManager::instance().readTempleBloodInstanceDataById(answer.instanceId);
    if (answer.status != SUserGetTempleRewardResponse::USER_GET_SUCCESS || !floor)
        return Utility::debug(*this, "No rewards of the floor " + answer.instanceId);

    std::vector<ShareCardData> cards;
    // One card for each line, but one addition for each uuid: a line with three uuids shows a
    // single card and adds the reward three times with an amount of 1.
    const auto receive = [&](const std::shared_ptr<RewardData>& reward, const SUserRewardInfo& line) {
        if (!reward) return;
        cards.push_back(reward->readShareCardData());
        if (reward->type == Constant::CURRENCY_TYPE_MONEY) return;
        for (const auto& uuid : line.uuidlist) User::instance().addRewardData(*reward, 1, uuid, &line);
    };
    // Random and certain rewards are looked up in separate lists of the floor, so the two loops
    // can't be merged. A line whose id the floor doesn't know gives neither card nor reward.
    for (const auto& line : answer.randomInfos) {
        if (line) receive(floor->readRewardData(line->rewardId), *line);
    }
    for (const auto& line : answer.basicInfos) {
        if (line) receive(floor->readBasicRewardData(line->rewardId), *line);
    }
    showPage().showReceiveRewardsAni(std::move(cards), answer.isShowNetBattle
                                                           ? PanelTemple::TYPE_HAVE_NEW_CHALLENGE
                                                           : PanelTemple::TYPE_COMMON_CHALLENGE);
}

void TempleBloodModule::onClickStartNextChallenge() {
    // Remembered until the state arrives, as the request itself doesn't say that the player is
    // moving on.
    onClickNextInstanceBut_ = true;
    initRequest();
}

void TempleBloodModule::onClickStartNewChallenge() {
    onClickNextInstanceBut_ = false;
    // Holds until the answer comes, when showState replaces it with the server's word.
    isNewBattle_ = true;
    initRequest(Run::fresh);
}

// ---------------------------------------------------------------- buying a run

void TempleBloodModule::onBuyTempleTime() {
    const User& user = User::instance();
    if (user.boughtTempleBattleTimes >= templeRunsForSale()) {
        return ConfirmModule::instance().showConfirmPanel(ConfirmUiData::ofTexts(
            StringTable::TEMPLE_BUY_BATTLE_TIME, StringTable::TEMPLE_BUY_TIME_FIAL_LASTTIME_NOT_ENOUGH));
    }
    // A negative price counts as 0, and 0 gets the same text as a price beyond the player's cash:
    // with 30 cash, both 50 and 0 do.
    const int32_t price = std::max(nextTempleRunPrice(), 0);
    auto offer = ConfirmUiData::ofTexts(StringTable::TEMPLE_BUY_BATTLE_TIME,
                                        price > user.cash() || price == 0
                                            ? StringTable::TEMPLE_BUY_TIME_FIAL_CASH_NOT_ENOUGH
                                            : StringTable::TEMPLE_BUY_TIME_COMMON_TEXT);
    offer.cash = -price;
    // The time of the offer is kept in the callback, because the dialog may stay open past
    // midnight. A yes after that buys nothing and only loads the new day's state.
    offer.yesCallBack = {this, "buy", [this, offered = Utility::getServerTime()] {
                             // The new day's run is free.
                             if (GameDay::hasBegunSince(offered, Daily::midnight)) return showTemplePanel();
                             NetMessageHelper::sendMsg(CBuyTempleBattleTimeRequest());
                         }};
    offer.noCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().showConfirmPanel(offer);
}

void TempleBloodModule::templeBuyTimeResponse(const SBuyTempleBattleTimeResponse& answer) {
    if (answer.status != SBuyTempleBattleTimeResponse::SUCCESS)
        return Utility::debug(*this, "No run was bought: status " + std::to_string(answer.status));
    // These are totals from the server, so they replace the old values.
    User::instance().boughtTempleBattleTimes = boundedCount(answer.uBoughtTempleBattleTimes);
    User::instance().setCash(answer.uCash, Constant::TEMPLE_BUY_TIME);
    // Asks for the state again, and the page then gets its price and challenge type from the new
    // count.
    showTemplePanel();
}

}  // namespace talvek
