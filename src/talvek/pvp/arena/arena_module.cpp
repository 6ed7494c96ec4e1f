/*
 * Runs the arena's map and attacks between the panel's clicks and the server's answers. An attack
 * is put into attack_, goes out through the fight screen and comes back as a fight result. That
 * result is booked at once into the player, the held main page and the held reports, then
 * replayed, and only then shown on the result page. Refusals end in explain(), which may turn into
 * an offer of more attacks; after a purchase the target still in attack_ is sent again. Map,
 * standing and prices are read from the held main page, so handlers that need it and find none ask
 * for it first.
 */
#include "talvek/pvp/arena/arena_module.h"

#include "stage/clock.h"
#include "stage/world.h"
#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/game/background_request.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/arena/arena_views.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/pvp/ranking_entries.h"
#include "talvek/rank/rank_data.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/pvp/arena/arena_fight_result.h"
#include "talvek/ui/pvp/arena/arena_index.h"
#include "talvek/ui/pvp/arena/panel_arena.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(ArenaModule)

namespace {

// FAIL_NO_MORE_ATTACK and FAIL_NOT_ENOUGH_ENERGY have no row, because explain() answers them with
// an offer or a dialog of their own before it comes to this table.
const StatusTable arenaRefusals(
    StringTable::CONFIRM_TITLE_ERROR,
    {
        {SArenaResponse::FAIL_INTERNAL_SERVER_ERROR, StringTable::EXCHANGE_SHOP_ERROR_SERVER_INTERNAL_ERROR},
        {SArenaResponse::FAIL_OPPONENT_USED, StringTable::ARENA_ERROR_ENEMY_BEEN_ATTACKED},
        {SArenaResponse::FAIL_COOLING_DOWN, StringTable::ARENA_ERROR_ATTACK_COOLING_DOWN},
        {SArenaResponse::FAIL_NO_MORE_DEFENSE, StringTable::ARENA_ERROR_ENEMY_DEFENSE_LIMIT_REACHED},
        {SArenaResponse::FAIL_CHANGE_CASH, StringTable::ARENA_ERROR_NOT_ENOUGH_CASH},
        {SArenaResponse::FAIL_CAN_NOT_BUY_MORE, StringTable::ARENA_ERROR_CAN_NOT_BUY_ATTACK_TIMES_MORE},
    });

// The player sees something that the server no longer knows.
bool isOutOfDate(std::int32_t code) {
    // Only tell() looks at these codes. A code added here also makes its refusal fetch a new main
    // page while the arena is kept.
    return code == SArenaResponse::FAIL_NO_OPPONENT_FOUND || code == SArenaResponse::FAIL_REWARD_NOT_FOUND ||
           code == SArenaResponse::FAIL_NO_DAILY_REWARDS_LEFT;
}

void showArenaIntro() {
    GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("misc", "arenaIntro"));
}

}  // namespace

ArenaModule::ArenaModule() {
    using Panel = PanelArena;
    using Self = ArenaModule;
    addCallback(Panel::EVENT_PANEL_ARENA_INDEX_BACK_CLICK, &Self::onUIBack);
    addCallback(Panel::EVENT_PANEL_ARENA_INDEX_REFRESH_CLICK, &Self::onUIRefresh);
    addCallback(Panel::EVENT_PANEL_ARENA_INTRO_CLICK, showArenaIntro);
    addCallback(Panel::EVENT_PANEL_ARENA_START_FIGHT_CLICK, &Self::onUIStartFight);
    // A spent opponent is refused on the spot, with the code that the server would use, so no
    // request goes out.
    addCallback(Panel::EVENT_PANEL_ARENA_BATTLE_DISABLED_ITEM_CLICK,
                [this] { tell(SArenaResponse::FAIL_OPPONENT_USED); });
    addCallback(Panel::EVENT_PANEL_ARENA_FIGHT_RESULT_LEAVE_CLICK, &Self::backToIndex);
    addCallback(Panel::EVENT_PANEL_ARENA_FIGHT_RESULT_STRIKE_BACK_CLICK, &Self::onUIRevengeFromResult);
    addCallback(Panel::EVENT_PANEL_ARENA_INDEX_BATTLE_REPORT_CLICK, &Self::onUIRecordList);
    addCallback(Panel::EVENT_PANEL_ARENA_BATTLE_REPORT_ITEM_CLICK, &Self::onUIReplay);
    addCallback(Panel::EVENT_PANEL_ARENA_BATTLE_REPORT_STRIKE_BACK_CLICK, &Self::onUIRevengeFromList);
    addCallback(Panel::EVENT_PANEL_ARENA_BATTLE_REPORT_BACK_CLICK, &Self::backToIndex);
    addCallback(Panel::EVENT_PANEL_ARENA_PRESTIGE_RANK_CLICK, &Self::onUIRankList);
    addCallback(Panel::EVENT_PANEL_ARENA_CHANGE_PRESTIGE_RANK_CLICK, &Self::onUIChangeAlliance);
    addCallback(Panel::EVENT_PANEL_ARENA_RANK_SMALL_CARD_CLICK, &Self::onUIUserDetail);
    addCallback(Panel::EVENT_PANEL_ARENA_BONUS_CLICK, &Self::onUIRewardList);
    addCallback(Panel::EVENT_PANEL_ARENA_BONUS_ITEM_CLICK, &Self::onUIClaimReward);
    addCallback(Panel::EVENT_PANEL_ARENA_BONUS_RECEIVE_ALL_CLICK,
                [] { NetMessageHelper::sendMsg(CArenaGetAllDailyReward()); });

    addCallback(MessageType::S_ARENA_SHOW_MAIN_PAGE_RESPONSE, &Self::onMainPage);
    addCallback(MessageType::S_ARENA_REFRESH_ENEMY, &Self::onRefreshEnemy);
    addCallback(MessageType::S_ARENA_FIGHT_RESULT, &Self::onFightResult);
    addCallback(MessageType::S_ARENA_BUY_ATTACK, &Self::onBuyAttack);
    addCallback(MessageType::S_ARENA_GET_FIGHT_RECORD_LIST, &Self::onRecordList);
    addCallback(MessageType::S_ARENA_FIGHT_RECORD, &Self::onFightRecord);
    addCallback(MessageType::S_ARENA_REVENGE, &Self::onRevenge);
    addCallback(MessageType::S_ARENA_GET_RANK_LIST, &Self::onRankList);
    addCallback(MessageType::S_ARENA_GET_USER_DETAIL, &Self::onUserDetail);
    addCallback(MessageType::S_ARENA_GET_DAILY_REWARD, &Self::onDailyReward);
    GameDay::instance().begun(Daily::game).add({this, &Self::onNewDay});
    // A legend box may have ended, and with it the attacks that it allows.
    GameDay::instance().begun(Daily::midnight).add({this, &Self::refreshMap});
    stage::World::current().get<UserNotices>().loggedIn.add({this, &ArenaModule::refreshAfterReconnect},
                                                            UserNotices::ARENA);
    stage::World::current().get<UserNotices>().answerLost.add({this, &Self::onAnswerLost});
}

// The held answers are dropped by themselves. An open arena gets a new main page.
void ArenaModule::refreshAfterReconnect() {
    // Emptying attack_ ends the client's cooldown and forgets the target, so an offer of attacks
    // that is accepted after this finds nothing to send. lastFight_ stays, because a running
    // replay still needs it.
    claimedRewardKeys_.clear();
    attack_ = {};
    askAgain();
}

// Map, counts and rewards come with the main page.
void ArenaModule::onAnswerLost() {
    const auto panel = screen().ifShown();
    if (!panel) return;
    askForOpenReports();
    if (panel->showsArenaRank()) askAgainForScreen(screen().id(), CArenaGetRankList());
}

void ArenaModule::askForOpenReports() {
    const auto panel = screen().ifShown();
    if (panel && panel->showsArenaBattleReport()) askAgainForScreen(screen().id(), CArenaGetRecordList());
}

// Never negative while the login's number is used. onNewDay() stores that number with the legend
// box's extra attacks already in it, so they are added here only when the standing is read from
// the main page.
std::int32_t ArenaModule::attackTimesLeft() const {
    if (!mainPage_) return std::max(User::instance().arenaAttackTimesLeft, 0);
    const auto extraAttacks = InpourModule::instance().extraArenaTimesOfLegendBox();
    return toInteger(double(arena::readStanding(*mainPage_, extraAttacks).todayBattleLastTimes));
}

// ---------------------------------------------------------------- the main page

Screen<PanelArena> ArenaModule::screen() {
    return Screen<PanelArena>(UiConstant::PANEL_ARENA);
}

// A kept panel comes back as it is, whichever page it shows. A new one is filled if a main page is
// held and starts on the index, so the caller must still show its own page afterwards.
PanelArena& ArenaModule::reopen() {
    if (const auto panel = screen().ifKept()) return *panel;
    PanelArena& panel = screen().open();
    if (mainPage_) fillMainPage(panel);
    panel.showArenaIndex();
    return panel;
}

// When it is too early to ask again, the held page is shown. Otherwise the wish to open is noted
// before the request leaves, and onMainPage() uses it up; the callback takes the wish back, so
// that a later background answer doesn't open the arena by surprise.
void ArenaModule::showPanel() {
    if (!mainPage_.mayAsk()) return showMainPage();
    opensMainPage_ = true;
    NetMessageHelper::sendMsg(CArenaShowMainPage(), {this, "stay away", [this] { opensMainPage_ = false; }});
}

void ArenaModule::onNewDay() {
    const auto& rules = ArenaManager::instance();
    // The sum is made in double, as two large int32_t values could overflow before toInteger()
    // gets them.
    User::instance().arenaAttackTimesLeft =
        toInteger(double(rules.attackTimes) + InpourModule::instance().extraArenaTimesOfLegendBox());
    // Without a kept screen the page can go, and attackTimesLeft() falls back to the number just
    // set. A kept screen still draws from the page, so there it stays until the new one replaces
    // it.
    if (!screen().ifKept()) mainPage_.drop();
    askAgain();
}

// A new day, a login or a refusal may have left the main page out of date. The player stays where he is.
void ArenaModule::askAgain() {
    // With no arena kept, nothing is sent. The page is merely marked, and showPanel() decides at
    // the next visit.
    mainPage_.outdate();
    if (screen().ifKept()) askInBackground(CArenaShowMainPage());
}

void ArenaModule::onMainPage(const SArenaShowMainPageResp& answer) {
    // Taken before the code is checked, so that a refused answer uses up the wish as well and
    // can't open the arena later.
    const bool opens = std::exchange(opensMainPage_, false);
    // Calls explain() and not tell(): tell() could ask for the main page again, and a server that
    // keeps refusing it would be asked without end.
    if (answer.code != SArenaResponse::SUCCESS) return explain(answer.code);
    mainPage_.hold(answer);
    // Has to be replaced before the map is filled or the rewards are redrawn, since both work out
    // the due rewards from these keys.
    claimedRewardKeys_ = answer.mapClaimedRewards;
    User::instance().setArenaPoint(answer.arenaPt);
    if (opens) return showMainPage();
    refreshMap();
    const auto panel = screen().ifKept();
    if (!panel) return;
    panel->closeBattle();
    if (panel->showsArenaBonus()) redrawInPlace(*panel, [&] { fillRewardList(*panel); });
}

void ArenaModule::showMainPage() {
    if (!mainPage_) return Utility::debug(*this, "There is no main page to show.");
    PanelArena& panel = screen().open();
    fillMainPage(panel);
    panel.showArenaIndex();
}

// Also behind another page. While a fight loads, the map would tell how it ends.
void ArenaModule::refreshMap() {
    // Panel and page are looked up inside the callback, because either may be gone by the time the
    // fight is over.
    FightScreen::instance().whenOver({this, "map", [this] {
                                          const auto panel = screen().ifKept();
                                          if (panel && mainPage_) fillMainPage(*panel);
                                      }});
}

// The caller must have checked that a main page is held; here and in showStanding() it is read
// without a test.
void ArenaModule::fillMainPage(PanelArena& panel) {
    showStanding(panel);
    const User& user = User::instance();
    auto& index = panel.arenaIndex();
    index.setPlayer(user.nickname, RankManager::instance().readRankName(user.rank), user.alliance);
    index.setBattleMapList(arena::readMap(*mainPage_));
}

void ArenaModule::showStanding(PanelArena& panel) {
    auto standing = arena::readStanding(*mainPage_, InpourModule::instance().extraArenaTimesOfLegendBox());
    // The server's page doesn't settle this number. It is counted from today's wins and the
    // claimed keys, so it also follows claims made since the page came.
    standing.rewardsNum = dueRewardCount();
    panel.arenaIndex().setStanding(standing);
}

// After a reconnection no main page is held, and the one on the screen may be out of date.
void ArenaModule::backToIndex() {
    screen().ensureOpen().showArenaIndex();
    if (!mainPage_) showPanel();
}

void ArenaModule::onUIBack() {
    PVPEntranceModule::instance().showPVPEntrancePanel();
    if (const auto panel = screen().ifKept()) panel->clearPanel();
    screen().drop();
}

// The price depends on how often the enemies were changed today, which only the main page tells.
// With the default parameters 0 and 5 it is 0 * times + 5, so 5 cash each time. The request leaves
// only when the player agrees.
void ArenaModule::onUIRefresh() {
    if (!mainPage_) return showPanel();
    askToPay(ArenaManager::instance().readRefreshPrice(mainPage_->refreshEnemyTimes),
             {this, "refresh", [] { NetMessageHelper::sendMsg(CArenaRefreshEnemy()); }});
}

void ArenaModule::onRefreshEnemy(const SArenaRefreshEnemy& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return tell(answer.code);
    // The cash is booked before the page is checked, because the server has charged it whether or
    // not a page is held. A negative amount counts as 0, so it can't turn into a gain.
    User::instance().changeCash(-std::max(answer.cash, 0), Constant::CHANGE_CASH_TYPE_REFRESHENEMY);
    if (!mainPage_) return showPanel();
    // Only what the refresh changed is copied into the held page; its points, rank and attack
    // counts stay valid.
    mainPage_->refreshEnemyTimes = answer.times;
    mainPage_->enemies = answer.enemies;
    mainPage_->trialOpponents = answer.trialOpponents;
    showMainPage();
}

void ArenaModule::askToPay(std::int32_t cash, stage::Callback<void()> agreed) {
    auto question =
        ConfirmUiData::ofTexts(StringTable::ARENA_MSG_TITLE_CONFIRM, StringTable::ARENA_MSG_CONSUME_CASH);
    // A cost is shown as a negative change: a price of 5 becomes -5.
    question.cash = -cash;
    question.offerConfirmOrCancel(std::move(agreed));
    ConfirmModule::instance().showConfirmPanel(question);
}

// ---------------------------------------------------------------- an attack

bool ArenaModule::hasCooledDown() const {
    // checkTime() gets a copy, so whatever it writes is lost and the question starts no cooldown.
    // beginCooldown() hands over the member itself for the opposite reason.
    double lastAttackTime = attack_.time;
    return GameUtil::checkTime(lastAttackTime,
                               ArenaManager::instance().attackCD * Constant::MILLISECOND_PER_SECOND);
}

// Call it once for each attack, before attack_ is filled with the new target. On a refusal the
// previous target stays untouched.
bool ArenaModule::beginCooldown() {
    if (GameUtil::checkTime(attack_.time,
                            ArenaManager::instance().attackCD * Constant::MILLISECOND_PER_SECOND))
        return true;
    tell(SArenaResponse::FAIL_COOLING_DOWN);
    return false;
}

void ArenaModule::onUIStartFight(const ArenaBattleEvent& event) {
    if (!beginCooldown()) return;
    // Copied, since the target is needed long after the click: for a second sending after a
    // purchase, for the mark on the map and for the result page.
    attack_.opponent = *event.data;
    // sendAttack() looks at the revenge first, so an id left from an earlier one would send that
    // instead of this attack.
    attack_.revengeRecordId.reset();
    sendAttack();
}

// Sends whatever attack_ holds and changes nothing in it, so buyAttacks() and onBuyAttack() can
// repeat the attack that ran out of tries. With no target, as after a reconnection, the fight
// screen is told that nothing follows.
void ArenaModule::sendAttack() {
    if (attack_.revengeRecordId) {
        CArenaRevenge request;
        request.recordId = *attack_.revengeRecordId;
        FightScreen::instance().ask(request);
    } else if (attack_.opponent) {
        CArenaBeginFight request;
        request.enemyId = attack_.opponent->id;
        request.attackType =
            attack_.opponent->isBattle ? CArenaBeginFight::TYPE_PK : CArenaBeginFight::TYPE_TRIAL;
        FightScreen::instance().ask(request);
    } else {
        FightScreen::instance().refuse();
    }
}

// The server's count of purchases must be stored before tell(), as that may lead to
// offerAttacks(), which picks the price by it: after a count of 2 the third purchase is offered. A
// negative count means that none was sent.
void ArenaModule::onAttackRefused(std::int32_t code, std::int32_t updateBuyTimes) {
    if (code == SArenaResponse::FAIL_NO_MORE_ATTACK && updateBuyTimes >= 0 && mainPage_)
        mainPage_->buyAttackTimes = updateBuyTimes;
    tell(code);
    // A refused attack starts no cooldown. This comes after tell(), which still needs the time to
    // name the seconds left.
    attack_.time = -1;
    // Newer reports have taken its place.
    if (code == SArenaResponse::FAIL_NO_RECORD_FOUND) askForOpenReports();
}

void ArenaModule::onFightResult(const SArenaFightResult& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return onAttackRefused(answer.code, answer.updateBuyTimes);
    if (!answer.info || !answer.record) return tell(SArenaResponse::FAIL_INTERNAL_SERVER_ERROR);
    // Booked before the replay starts, so the player's values are right even if he never sees its
    // end. The result is kept in lastFight_ for onFightFinished(), which reads it without a test.
    applyFight(answer.info);
    lastFight_ = answer.info;
    lastFightUuid_ = answer.uuid;

    // The answer is const, and the outcome for the replay is taken from the fight's info, so it is
    // set on a copy.
    SArenaFightRecord record = *answer.record;
    record.bWin = answer.info->bWin;
    CommonFightModule::instance().replay(record, {this, &ArenaModule::onFightFinished});
    refreshMap();
}

void ArenaModule::applyFight(const std::shared_ptr<SArenaFightInfo>& fight) {
    User& user = User::instance();
    // Comes first, because the held page further down takes its points from the user.
    user.setArenaPoint(arena::pointsAfter(*fight));
    if (fight->amIAttacker) user.changeEnergy(-std::max(fight->energy, 0));

    // Exchanged, so that one revenge marks one defence. The entry is shared with the held list,
    // and the reports show it as avenged without a new request.
    if (const auto recordId = std::exchange(attack_.revengeRecordId, std::nullopt)) {
        if (const auto avenged = findDefence(*recordId)) avenged->enemyBeenRevenged = true;
    }
    if (auto& list = recordList_)
        (fight->amIAttacker ? list->attackInfos : list->defenseInfos).push_back(fight);

    auto& page = mainPage_;
    if (!page) return;
    page->statisticInfo = fight->statisticInfo;
    page->arenaPt = user.arenaPoint();
    page->rankIdx = fight->selfRankIdx;
    const auto& opponent = attack_.opponent;
    // Only an opponent fought from the map can be marked as used. Trial opponents and those with a
    // negative index end here.
    if (!opponent || !opponent->isBattle || opponent->index < 0) return;
    for (const auto& enemy : page->enemies) {
        if (enemy && enemy->userId == opponent->id) enemy->beenAttacked = true;
    }
}

void ArenaModule::onFightFinished() {
    const SArenaFightInfo& fight = *lastFight_;
    // Taken out of attack_, so the next result can't show this opponent. If a reconnection has
    // emptied it during the replay, he is rebuilt from the fight itself, or left blank when the
    // fight names nobody.
    auto opponent = std::exchange(attack_.opponent, std::nullopt);
    if (!opponent)
        opponent = fight.enemyInfo ? arena::readMapRecord(*fight.enemyInfo, -1, true) : ArenaMapUiData();
    // Both ranks are those after the fight, or the two might seem to share one.
    if (fight.enemyInfo && fight.enemyInfo->rankIdx >= 0)
        opponent->prestigeRankNo = rankNumberOf(fight.enemyInfo->rankIdx);
    const ArenaMapUiData own = arena::readOwnRecord(fight);

    PanelArena& panel = reopen();
    auto& result = panel.arenaFightResult();
    // The attacker goes first and the defender second, whichever of them is the player. The points
    // are shown without a sign, -12 as 12; the lower bound is there because the smallest int32_t
    // has no positive counterpart and abs() would overflow.
    result.setFightResult(fight.bWin ? PanelArena::BATTLE_WIN : PanelArena::BATTLE_LOSE,
                          fight.amIAttacker ? own : *opponent, fight.amIAttacker ? *opponent : own,
                          std::abs(std::max(fight.arenaPt, -INT32_MAX)), fight.arenaTotalPt);
    // Only a lost or won defence that isn't avenged yet can be answered, and only once the
    // cooldown is over.
    result.setStrikeBackBtnVisible(hasCooledDown() && !fight.amIAttacker && !fight.enemyBeenRevenged);
    panel.showArenaFightResult();
    result.playAni();
}

// ---------------------------------------------------------------- buying attacks, and other refusals

void ArenaModule::offerAttacks() {
    if (!mainPage_) return showPanel();
    const auto price = ArenaManager::instance().readAttackPrice(mainPage_->buyAttackTimes);
    // Ends in explain() again, but with another code, so the two don't call each other in a
    // circle.
    if (!price) return tell(SArenaResponse::FAIL_CAN_NOT_BUY_MORE);
    // The time of the offer is captured here, so buyAttacks() can tell whether a game day began
    // while the dialog stood open.
    askToPay(price->cash, {this, "buy", [this, offered = Utility::getServerTime()] { buyAttacks(offered); }});
}

// A day that has begun behind the offer has brought new attacks. Only the server knows how many are left.
void ArenaModule::buyAttacks(double offered) {
    if (GameDay::hasBegunSince(offered, Daily::game)) return sendAttack();
    FightScreen::instance().ask(CArenaBuyAttack());  // the attack follows at once
}

void ArenaModule::onBuyAttack(const SArenaBuyAttack& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return tell(answer.code);
    // The cash is changed before the page is tested. If either fails, the attack isn't sent, and
    // the fight screen that has been waiting since buyAttacks() is released.
    if (!User::instance().changeCash(-std::max(answer.cash, 0), Constant::CHANGE_CASH_TYPE_BUYATTACK) ||
        !mainPage_) {
        Utility::debug(*this, "A purchase of attacks can't be applied.");
        return FightScreen::instance().refuse();
    }
    arena::setAttacksLeft(*mainPage_, InpourModule::instance().extraArenaTimesOfLegendBox(),
                          answer.attackTimesLeft);
    // Moves the next offer on to its price: with 2 bought and 1 added, the next one is looked up
    // with 3.
    mainPage_->buyAttackTimes = toInteger(double(mainPage_->buyAttackTimes) + answer.addAttackTimes);
    sendAttack();
    showStanding(reopen());
}

void ArenaModule::tell(std::int32_t code) {
    if (isOutOfDate(code)) askAgain();
    explain(code);
}

void ArenaModule::explain(std::int32_t code) {
    // Done for every code, before a dialog or an offer comes up, so that the fight screen doesn't
    // go on waiting for a fight.
    FightScreen::instance().refuse();
    const auto& rules = ArenaManager::instance();
    if (code == SArenaResponse::FAIL_NO_MORE_ATTACK) return offerAttacks();
    if (code == SArenaResponse::FAIL_NOT_ENOUGH_ENERGY) {
        ConfirmModule::instance().energyNotEnough(rules.attackEnergy);
        return;
    }
    // The server may count a cooldown of which the client knows nothing; then all of it is named.
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // Fractions are cut off: 3.7 seconds into a cooldown of 10, 3 have passed and 7 are named.
    // Once more than 10 have passed, the lower bound below names 0.
    const int secondsPassed =
        attack_.time < 0 ? 0 : int((now - attack_.time) / Constant::MILLISECOND_PER_SECOND);
    arenaRefusals.tell(code, {{"[$second]", std::max(rules.attackCD - secondsPassed, 0)}});
}

}  // namespace talvek
