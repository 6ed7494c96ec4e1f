/*
 * Runs the pages of the world bosses: the list, the page of one boss and the attack on him. The
 * constructor ties the panel's events and the server's answers to handlers. An answer for the main
 * page is held and also spread over mapBossStageDData_ by event id, and rows and pages are drawn
 * from there. The page of a boss, his attacks and his top ten all go by currEventId_, which is set
 * when a row is tapped. While the list is in use, a timer follows the schedules and asks for a new
 * main page when a boss opens.
 */
#include "talvek/pvp/boss/boss_module.h"

#include <algorithm>

#include "stage/clock.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/collation.h"
#include "talvek/game/background_request.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/pvp/boss/boss_data.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/pvp/boss/boss_fight_index.h"
#include "talvek/ui/pvp/boss/boss_index.h"
#include "talvek/ui/pvp/boss/panel_boss.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

constexpr double bossCountdownInterval = 10'000;

// The table is built on the first call and then shared. The placeholders for level and boss in its
// texts are filled by tell.
const StatusTable& bossRefusals() {
    using Code = SBossResponse;
    using Text = StringTable;
    static const StatusTable table(
        Text::CONFIRM_TITLE_ERROR,
        {
            {Code::FAIL_INTERNAL_SERVER_ERROR, Text::EXCHANGE_SHOP_ERROR_SERVER_INTERNAL_ERROR},
            {Code::ERROR_BOSS_EVENT_CLOSED, Text::BOSS_MSG_EVENT_IS_CLOSED, StatusTable::notice},
            {Code::ERROR_USER_LEVEL_TOO_LOW, Text::CONFIRM_MSG_USER_LEVEL_TOO_LOW, StatusTable::notice},
            {Code::ERROR_BOSS_IS_DEAD, Text::BOSS_MSG_BOSS_IS_DEAD, StatusTable::notice},
            {Code::ERROR_NOT_ENOUGH_MONEY, Text::CONFIRM_MSG_NOT_ENOUGH_MONEY},
            {Code::ERROR_NOT_ENOUGH_CASH, Text::CONFIRM_MSG_NOT_ENOUGH_CASH},
            {Code::FAIL_NO_FIGHT_RECORDS, Text::LAST_BLOOD_MSG_NO_RECORDS, StatusTable::notice},
        });
    return table;
}

// The player sees something that the server no longer knows.
bool isOutOfDate(int32_t code) {
    using Code = SBossResponse;
    return code == Code::ERROR_BOSS_EVENT_CLOSED || code == Code::ERROR_BOSS_IS_DEAD ||
           code == Code::ERROR_REWARD_NOT_FOUND || code == Code::FAIL_NO_DAILY_REWARDS_LEFT;
}

PanelBoss::State battleStateOf(const BossStageDData& boss) {
    return boss.isOpen() ? PanelBoss::INDEX_BATTLE_OPNE : PanelBoss::INDEX_NOT_OPNE_BATTLE;
}

}  // namespace

TALVEK_MODULE(BossModule)

template <class Answer, void (BossModule::*handler)(const Answer&)>
void BossModule::onAnswer(const Answer& answer) {
    if (answer.code != SBossResponse::SUCCESS) return processErrorCode(answer.code);
    (this->*handler)(answer);
}

BossModule::BossModule() {
    using Self = BossModule;
    using Panel = PanelBoss;
    addCallback(Panel::EVENT_PANEL_BOSS_INDEX_BACK, &Self::onUIMainPageReturn);
    addCallback(Panel::EVENT_PANEL_BOSS_INDEX_PLAY_INTRO_CLICK, [] {
        GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("misc", "bossIntro"));
    });
    addCallback(Panel::EVENT_PANEL_BOSS_INDEX_ITEM_CLICK, &Self::onUISingleBossEvent);
    addCallback(Panel::EVENT_PANEL_BOSS_FIGHT_INDEX_BACK_CLICK,
                [] { screen().ensureOpen().showBossIndex(); });
    addCallback(Panel::EVENT_PANEL_BOSS_MONEY_BEGIN_FIGHT_CLICK, [this] { applyToFight(Payment::money); });
    addCallback(Panel::EVENT_PANEL_BOSS_CASH_BEGIN_FIGHT_CLICK, [this] { applyToFight(Payment::cash); });
    addCallback(Panel::EVENT_PANEL_BOSS_TACTICAL_CLICK, [this] {
        PVPEntranceModule::instance().showCommonTacticalPanel({this, "back", [] { showBossPage(); }});
    });
    addCallback(Panel::EVENT_PANEL_BOSS_BONUS_CLICK, &Self::onUIShowRewardList);
    addCallback(Panel::EVENT_PANEL_BOSS_BONUS_BACK_CLICK, &Self::onUIRewardListBack);
    addCallback(Panel::EVENT_PANEL_BOSS_BONUS_ITEM_CLICK, &Self::onUIGetReward);
    addCallback(Panel::EVENT_PANEL_BOSS_BONUS_RECEIVE_ALL_CLICK, &Self::onUIGetAllRewards);
    addCallback(Panel::EVENT_PANEL_BOSS_BATTLE_REPORT_CLICK, &Self::onUIShowRecordList);
    addCallback(Panel::EVENT_PANEL_BOSS_BATTLE_REPORT_BACK_CLICK, showBossPage);
    addCallback(Panel::EVENT_PANEL_BOSS_BATTLE_REPORT_CONFIRM_CLICK, &Self::onUIGetRecord);
    addCallback(Panel::EVENT_PANEL_BOSS_RANK_CLICK, &Self::onUIShowWeeklyRankList);
    addCallback(Panel::EVENT_PANEL_BOSS_DAMAGE_RANK_BACK_CLICK, showBossPage);
    addCallback(Panel::EVENT_PANEL_BOSS_DAMAGE_RANK_CARD_CLICK, &Self::onUIGetUserDetail);

    using Type = MessageType;
    // These four look at the code themselves, because a refusal needs other steps than onAnswer
    // takes: a refused fight or replay also resets the attack pause, a refused main page must
    // clear opensList_, and a refused top ten is only told.
    addCallback(Type::S_BOSS_FIGHT_RESULT, &Self::onFightResult);
    addCallback(Type::S_BOSS_FIGHT_RECORD, &Self::onFightRecord);
    addCallback(Type::S_BOSS_MAIN_PAGE_DATA_RESPONSE, &Self::onMainPage);
    addCallback(Type::S_BOSS_SINGLE_EVENT_DATA_RESPONSE, &Self::onSingleBossEvent);
    addCallback(Type::S_BOSS_RECORD_LIST_RESPONSE,
                &Self::onAnswer<SBossRecordListResp, &Self::onFightRecordList>);
    addCallback(Type::S_BOSS_GET_DAILY_REWARD_RESPONSE,
                &Self::onAnswer<SBossGetDailyRewardResp, &Self::onGetDailyRewards>);
    addCallback(Type::S_BOSS_WEEKLY_RANKING_LIST_RESPONSE,
                &Self::onAnswer<SBossWeeklyRankingListResp, &Self::onWeeklyRankingList>);
    addCallback(Type::S_BOSS_USER_DETAIL_IN_WEEKLY_RANKING,
                &Self::onAnswer<SBossUserDetailInWeeklyRankingResp, &Self::onUserDetailInWeeklyRankingList>);

    // A new game day and a new login both make the held main page stale, so both lead to the same
    // renewal.
    GameDay::instance().begun(Daily::game).add({this, &Self::askAgain});
    stage::World::current().get<UserNotices>().loggedIn.add({this, &Self::askAgain});
}

void BossModule::processErrorCode(int32_t code) {
    tell(code);
    // The refusal is told first; then the pages are brought up to date, so that the boss or reward
    // in question doesn't stay on show as it was.
    if (isOutOfDate(code)) askAgain();
}

void BossModule::tell(int32_t code) {
    // A refusal can come before any boss page was opened. The texts then get level 0 and an empty
    // name instead of a null access.
    const auto design = currStageData();
    bossRefusals().tell(code, {{"[$level]", design ? design->levelLimit : 0},
                               {"[$boss]", design ? design->bossName : std::string()}});
    // Replays are requested through the fight screen, so it has to hear of refusals. It is called
    // here for any code, also when no fight was asked for.
    FightScreen::instance().refuse();
}

Screen<PanelBoss> BossModule::screen() {
    return Screen<PanelBoss>(UiConstant::PANEL_BOSS);
}

void BossModule::showBossPage() {
    screen().ensureOpen().showBossFightIndex();
}

// ---------------------------------------------------------------- the list of bosses

void BossModule::showPanel() {
    if (!msgMainPage_.mayAsk()) return refreshMainPage();
    // Set before sending, so that onMainPage can tell this request from the background ones of
    // askAgain, whose answers must not bring the list to the front. The callback passed along
    // withdraws the wish.
    opensList_ = true;
    NetMessageHelper::sendMsg(CBossMainPageDataRequest(),
                              {this, "stay away", [this] { opensList_ = false; }});
}

void BossModule::onMainPage(const SBossMainPageDataResp& answer) {
    // Read and cleared before the code is checked; otherwise a refused answer would leave the wish
    // standing, and a later background answer would open the list.
    const bool opens = std::exchange(opensList_, false);
    // This must not go through processErrorCode: a code that counts as out of date would ask for
    // the main page again, and its refusal would end up here once more.
    if (answer.code != SBossResponse::SUCCESS) return tell(answer.code);
    msgMainPage_.hold(answer);
    auto& entries = msgMainPage_->bossEntries;
    // Cleans the held copy and not the answer. The loops over bossEntries in the other methods
    // rely on it and use the entries without a null check.
    std::erase(entries, nullptr);
    std::ranges::stable_sort(entries, [](const auto& one, const auto& other) {
        return compareTexts(one->eventId, other->eventId) < 0;
    });
    // The subscript creates the data of a boss seen for the first time; for a known one it is
    // updated in place and keeps its row index and held lists.
    for (const auto& entry : entries) mapBossStageDData_[entry->eventId].take(*entry);
    if (opens) return refreshMainPage();
    updateOpenPages();
}

void BossModule::refreshMainPage() {
    if (!msgMainPage_) return Utility::debug(*this, "There are no bosses to show.");
    // The exchange registers the timer once, however often the list is drawn. onUIMainPageReturn
    // resets the flag.
    if (!std::exchange(timerOn_, true))
        GlobalTimer::instance().addCallback({this, &BossModule::timerBossEvent}, bossCountdownInterval);

    std::vector<std::shared_ptr<BossUiData>> rows;
    for (const auto& entry : msgMainPage_->bossEntries) {
        BossStageDData& boss = mapBossStageDData_[entry->eventId];
        const auto design = boss.design();
        if (!design) {
            Utility::warn(*this, "The design data has no boss " + entry->eventId);
            continue;
        }
        // The index counts only the rows shown, because updateRow addresses the list by it. If the
        // second of three bosses has no design data, the others get 0 and 1.
        boss.uiIndex = int(rows.size());
        rows.push_back(boss.readUiData(*design));
    }
    screen().open().showBossIndex().showBossList(std::move(rows));
}

// Bosses open and days begin while the player waits here.
void BossModule::askAgain() {
    // The held answer is outdated even when no screen is kept. The request goes out only with a
    // screen, as there is nothing to redraw without one.
    msgMainPage_.outdate();
    if (screen().ifKept()) askInBackground(CBossMainPageDataRequest());
}

// Each page stays where it is.
void BossModule::updateOpenPages() {
    const auto panel = screen().ifKept();
    if (!panel) return;
    for (const auto& entry : msgMainPage_->bossEntries) updateRow(mapBossStageDData_[entry->eventId]);
    // Until a boss has been opened, only the list has anything to update.
    if (currEventId_.empty()) return;
    showBossValues();
    askForTopTen();
    // The reward list is refilled only while it is on show, and in place, so that an answer in the
    // background doesn't move the player elsewhere.
    if (panel->showsBossBonus()) redrawInPlace(*panel, [this] { fillRewardList(); });
}

void BossModule::updateRow(const BossStageDData& boss) {
    const auto panel = screen().ifKept();
    if (!panel) return;
    BossIndex& list = panel->bossIndex();
    list.refreshTime(boss.minutesToChange(), boss.uiIndex);
    list.refreshOpenStatus(boss.isOpen(), boss.uiIndex);
    list.refreshHp(boss.hpPercent(), boss.uiIndex);
    list.refreshFinallyKill(boss.entry().killerName, boss.uiIndex);
}

void BossModule::timerBossEvent() {
    const auto panel = screen().ifKept();
    if (!msgMainPage_ || !panel) return;
    bool hasOpened = false;
    for (const auto& entry : msgMainPage_->bossEntries) {
        BossStageDData& boss = mapBossStageDData_[entry->eventId];
        // A boss without design data was given no row by refreshMainPage.
        if (!boss.design()) continue;
        // Unlike ||, the operator |= always evaluates its right side, so a second boss still
        // follows his schedule after a first one has opened.
        hasOpened |= boss.followSchedule();
        updateRow(boss);
        if (entry->eventId != currEventId_) continue;
        panel->bossFightIndex().refreshTime(boss.minutesToChange(), boss.isOpen());
        panel->bossFightIndex().setBattleState(battleStateOf(boss));
    }
    // Asked once after the loop, so that several bosses opening in the same round cost a single
    // request.
    if (hasOpened) askAgain();
}

void BossModule::onUIMainPageReturn() {
    PVPEntranceModule::instance().showPVPEntrancePanel();
    if (const auto panel = screen().ifKept()) panel->clearPanel();
    screen().drop();
    // The callback is removed only if it was registered. The bosses' data and the held main page
    // stay for the next visit.
    if (std::exchange(timerOn_, false))
        GlobalTimer::instance().removeAllCallback({this, &BossModule::timerBossEvent});
}

// ---------------------------------------------------------------- one boss

void BossModule::onUISingleBossEvent(const BossIndexEvent& event) {
    // Must come first, since currStageData and showBossValues look the boss up by this id.
    currEventId_ = event.data->id;
    const auto design = currStageData();
    if (!design) return Utility::warn(*this, "The design data has no boss " + currEventId_);
    showBossValues();
    BossFightIndex& page = screen().ensureOpen().showBossFightIndex();
    page.playCashBattleBtnAni();
    // A factor of 1.2 becomes the whole number 120.
    page.setAddDamage(cutToWhole(100 * design->cashDmgParam));
    page.setBossNewReport(false);
    // Empties the table of the boss shown before, until the answer for this one arrives.
    page.setTop10Data({});
    // Nothing waits for it, but on a dead line it logs in, as any tap does.
    GameMain::instance().link().sendMsg(topTenRequest());
}

void BossModule::showBossValues() {
    const BossStageDData& boss = currStageDData();
    const SBossMainPageInfo& entry = boss.entry();
    const auto design = boss.design();
    const auto panel = screen().ifKept();
    if (!design || !panel) return;
    // With 3 attacks allowed and 1 made, 2 are left. The floor of 0 covers a count of attacks
    // above the limit.
    const int32_t attacksLeft =
        std::max(boundedCount(design->maxKillTimes) - boundedCount(entry.applyTimes), 0);
    BossFightIndex& page = panel->bossFightIndex();
    page.initBossData(*boss.readUiData(*design));
    // The server counts places from 0 and the page from 1. Widening before the addition keeps the
    // largest 32-bit index from overflowing.
    page.setMaxRank(int64_t(entry.bestDailyIdx) + 1);
    page.setDamageRank(int64_t(entry.singleIdx) + 1);
    page.setTotalDamage(entry.singleDamage);
    page.setHaveBattleTimes(attacksLeft > 0);
    page.setBattleState(battleStateOf(boss));
    page.setBattleTimes(attacksLeft);
    // Both prices go by the attacks already made, so after 1 attack the second entry of each price
    // list applies.
    page.setMoneyBattleNeedMoney(design->readChallengeMoney(entry.applyTimes));
    page.setCashBattleNeedCash(design->readChallengeCash(entry.applyTimes));
    showRewardCount();
}

CBossSingleEventDataRequest BossModule::topTenRequest() const {
    CBossSingleEventDataRequest request;
    request.eventDataId = currEventId_;
    return request;
}

void BossModule::askForTopTen() {
    askInBackground(topTenRequest());
}

// The answer doesn't name its boss. A refusal doesn't ask for a new main page, which would ask for this
// again.
void BossModule::onSingleBossEvent(const SBossSingleEventDataResp& answer) {
    if (answer.code != SBossResponse::SUCCESS) return tell(answer.code);
    std::vector<BossDamageRankUiData> rows;
    for (const auto& entry : answer.infoList) {
        if (!entry) continue;
        auto& row = rows.emplace_back();
        row.name = entry->userName;
        row.damage = entry->damage;
        row.isMe = entry->isMe;
    }
    if (const auto panel = screen().ifKept()) panel->bossFightIndex().setTop10Data(rows);
}

// ---------------------------------------------------------------- an attack

void BossModule::applyToFight(Payment payment) {
    // The pause is kept for each boss separately, in his own data.
    double& lastAttackTime = currStageDData().lastAttackTime;
    if (!GameUtil::checkTime(lastAttackTime, MIN_REQUEST_INTERVAL)) {
        // The time left is told in whole seconds, rounded up. With the last attack at 5000 ms and
        // the clock at 5400, 600 ms remain; 0.6 is cut to 0, and the added 1 makes the player read
        // 1 second and not 0.
        const double wait = lastAttackTime + MIN_REQUEST_INTERVAL -
                            stage::World::current().get<stage::Clock>().milliseconds();
        const auto& texts = StringTable::inst();
        return ConfirmModule::instance().showSimpleConfirmPanel(
            texts.getStr(StringTable::CONFIRM_TITLE_ERROR),
            texts.getStr(StringTable::ARENA_ERROR_ATTACK_COOLING_DOWN,
                         {{"[$second]", int(wait / Constant::MILLISECOND_PER_SECOND) + 1}}));
    }
    // Nothing is paid or checked against the purse here. The server decides, and onFightResult
    // books what its answer names.
    CBossApplyToFight request;
    request.eventDataId = currEventId_;
    request.isCash = payment == Payment::cash;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onFightResult(const SBossFightResult& answer) {
    if (answer.code != SBossResponse::SUCCESS) {
        // Takes back the pause, so that a refused attack doesn't hold up the next try.
        currStageDData().lastAttackTime = -1;
        return processErrorCode(answer.code);
    }
    // Costs arrive as positive amounts. A negative one is treated as 0, so that an attack can't
    // add to the purse. The payment is booked before the boss is looked up, so it counts even if
    // none is open.
    User::instance().changeMoney(-std::max(answer.money, 0));
    User::instance().changeCash(-std::max(answer.cash, 0), Constant::CHANGE_CASH_TYPE_BOSS_APPLY_FIGHT);
    if (!currStageData()) return Utility::debug(*this, "No boss has been attacked.");
    // The boss's data has to take the result first, because the row, the page and the reward count
    // below are all drawn from it.
    currStageDData().take(answer);
    updateRow(currStageDData());
    showBossValues();
    askForTopTen();  // the table would still tell how it stood before
    if (!answer.info) return;

    // Set before the animation starts, since greetKiller, which is handed to it as a callback,
    // reads this flag.
    showKillerText_ = answer.info->isKiller;
    BossFightIndex& page = screen().ensureOpen().bossFightIndex();
    page.setResultAniDamage(cutToWhole(answer.info->damage));
    page.playResultAni({this, &BossModule::greetKiller});
}

void BossModule::greetKiller() {
    const auto design = currStageData();
    // The flag stands first in the condition, so it is cleared even if the design data is missing,
    // and one kill is greeted at most once.
    if (!std::exchange(showKillerText_, false) || !design) return;
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::BOSS_MSG_KILLER_GREETINGS, {{"[$boss]", design->bossName}}));
}

}  // namespace talvek
