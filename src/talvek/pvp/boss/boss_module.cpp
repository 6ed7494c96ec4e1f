#include "talvek/pvp/boss/boss_module.h"

#include <algorithm>
#include <cmath>

#include "stage/clock.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/collation.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/game_util.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/pvp/boss/boss_data.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/pvp/boss/boss_fight_index.h"
#include "talvek/ui/pvp/boss/boss_index.h"
#include "talvek/ui/pvp/boss/panel_boss.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

constexpr double bossCountdownInterval = 10'000;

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

int32_t hpPercentOf(const SBossMainPageInfo& entry) {
    if (entry.bossTotalHp == 0) return 0;
    return int32_t(std::clamp<int64_t>(cutToWhole(100 * entry.bossHpLeft / entry.bossTotalHp), 0, 100));
}

PanelBoss::State battleStateOf(const SBossMainPageInfo& entry) {
    return entry.isOpen ? PanelBoss::INDEX_BATTLE_OPNE : PanelBoss::INDEX_NOT_OPNE_BATTLE;
}

// Closes and opens the boss as its schedule has done by now, and works out the seconds that are left.
void followSchedule(SBossMainPageInfo& entry, std::optional<double>& changeTime,
                    const BossStageData& design) {
    const double now = Utility::getServerTime();
    while (changeTime && *changeTime <= now) {
        entry.isOpen = !entry.isOpen;
        changeTime =
            entry.isOpen ? *changeTime + design.readOpenDuration() : design.readNextOpening(*changeTime);
    }
    entry.timeLeft = changeTime ? toInteger(std::ceil((*changeTime - now) / 1000)) : 0;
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
    using Screen = PanelBoss;
    const auto showBossPage = [] { bossPanel().showBossFightIndex(); };
    addCallback(Screen::EVENT_PANEL_BOSS_INDEX_BACK, &Self::onUIMainPageReturn);
    addCallback(Screen::EVENT_PANEL_BOSS_INDEX_PLAY_INTRO_CLICK, [] {
        GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("misc", "bossIntro"),
                                                       GameIntroModule::PREVIOUS_PANEL_BOSS);
    });
    addCallback(Screen::EVENT_PANEL_BOSS_INDEX_ITEM_CLICK, &Self::onUISingleBossEvent);
    addCallback(Screen::EVENT_PANEL_BOSS_FIGHT_INDEX_BACK_CLICK, [] { bossPanel().showBossIndex(); });
    addCallback(Screen::EVENT_PANEL_BOSS_MONEY_BEGIN_FIGHT_CLICK, [this] { applyToFight(Payment::money); });
    addCallback(Screen::EVENT_PANEL_BOSS_CASH_BEGIN_FIGHT_CLICK, [this] { applyToFight(Payment::cash); });
    addCallback(Screen::EVENT_PANEL_BOSS_TACTICAL_CLICK, [this] {
        PVPEntranceModule::instance().showCommonTacticalPanel({this, "back", [] { returnToBossPage(); }});
    });
    addCallback(Screen::EVENT_PANEL_BOSS_BONUS_CLICK, &Self::onUIShowRewardList);
    addCallback(Screen::EVENT_PANEL_BOSS_BONUS_BACK_CLICK, &Self::onUIRewardListBack);
    addCallback(Screen::EVENT_PANEL_BOSS_BONUS_ITEM_CLICK, &Self::onUIGetReward);
    addCallback(Screen::EVENT_PANEL_BOSS_BONUS_RECEIVE_ALL_CLICK, &Self::onUIGetAllRewards);
    addCallback(Screen::EVENT_PANEL_BOSS_BATTLE_REPORT_CLICK, &Self::onUIShowRecordList);
    addCallback(Screen::EVENT_PANEL_BOSS_BATTLE_REPORT_BACK_CLICK, showBossPage);
    addCallback(Screen::EVENT_PANEL_BOSS_BATTLE_REPORT_CONFIRM_CLICK, &Self::onUIGetRecord);
    addCallback(Screen::EVENT_PANEL_BOSS_RANK_CLICK, &Self::onUIShowWeeklyRankList);
    addCallback(Screen::EVENT_PANEL_BOSS_DAMAGE_RANK_BACK_CLICK, showBossPage);
    addCallback(Screen::EVENT_PANEL_BOSS_DAMAGE_RANK_CARD_CLICK, &Self::onUIGetUserDetail);

    using Type = MessageType;
    addCallback(Type::S_BOSS_FIGHT_RESULT, &Self::onFightResult);
    addCallback(Type::S_BOSS_FIGHT_RECORD, &Self::onFightRecord);
    addCallback(Type::S_BOSS_MAIN_PAGE_DATA_RESPONSE,
                &Self::onAnswer<SBossMainPageDataResp, &Self::onMainPage>);
    addCallback(Type::S_BOSS_SINGLE_EVENT_DATA_RESPONSE,
                &Self::onAnswer<SBossSingleEventDataResp, &Self::onSingleBossEvent>);
    addCallback(Type::S_BOSS_RECORD_LIST_RESPONSE,
                &Self::onAnswer<SBossRecordListResp, &Self::onFightRecordList>);
    addCallback(Type::S_BOSS_GET_DAILY_REWARD_RESPONSE,
                &Self::onAnswer<SBossGetDailyRewardResp, &Self::onGetDailyRewards>);
    addCallback(Type::S_BOSS_WEEKLY_RANKING_LIST_RESPONSE,
                &Self::onAnswer<SBossWeeklyRankingListResp, &Self::onWeeklyRankingList>);
    addCallback(Type::S_BOSS_USER_DETAIL_IN_WEEKLY_RANKING,
                &Self::onAnswer<SBossUserDetailInWeeklyRankingResp, &Self::onUserDetailInWeeklyRankingList>);
}

void BossModule::processErrorCode(int32_t code) {
    const auto design = currStageData();
    bossRefusals().tell(code, {{"[$level]", design ? design->levelLimit : 0}, {"[$boss]", currBossName()}});
    FightScreen::instance().refuse();
}

PanelBoss& BossModule::bossPanel() {
    return UIMain::instance().getClientPanel<PanelBoss>(UiConstant::PANEL_BOSS);
}

void BossModule::returnToBossPage() {
    UIMain::instance().showPanel(UiConstant::PANEL_BOSS);
    bossPanel().showBossFightIndex();
}

std::shared_ptr<const BossStageData> BossModule::currStageData() const {
    return BossManager::instance().readBossStageData(currEventId_);
}

std::shared_ptr<SBossMainPageInfo> BossModule::currMainPageInfo() const {
    return msgMainPage_ ? msgMainPage_->readInfo(currEventId_) : nullptr;
}

// ---------------------------------------------------------------- the list of bosses

void BossModule::showPanel() {
    if (!GameUtil::checkTime(mainPageRequestTime_, MIN_REQUEST_INTERVAL)) return refreshMainPage();
    NetMessageHelper::sendMsg(CBossMainPageDataRequest());
}

void BossModule::onMainPage(const SBossMainPageDataResp& answer) {
    msgMainPage_ = answer;
    auto& entries = msgMainPage_->bossEntries;
    std::erase(entries, nullptr);
    std::ranges::stable_sort(entries, [](const auto& one, const auto& other) {
        return compareTexts(one->eventId, other->eventId) < 0;
    });
    for (const auto& entry : entries) {
        mapBossStageDData_[entry->eventId].changeTime =
            Utility::getServerTime() + 1000.0 * std::max(entry->timeLeft, 0);
    }
    refreshMainPage();
}

void BossModule::refreshMainPage() {
    if (!msgMainPage_) return Utility::debug(*this, "There are no bosses to show.");
    if (!std::exchange(timerOn_, true))
        GlobalTimer::instance().addCallback({this, &BossModule::timerBossEvent}, bossCountdownInterval);

    std::vector<std::shared_ptr<BossUiData>> rows;
    for (const auto& entry : msgMainPage_->bossEntries) {
        const auto design = BossManager::instance().readBossStageData(entry->eventId);
        if (!design) {
            Utility::debug(*this, "The design data has no boss " + entry->eventId);
            continue;
        }
        mapBossStageDData_[entry->eventId].uiIndex = int(rows.size());
        BossUiData& row = *rows.emplace_back(std::make_shared<BossUiData>());
        row.id = entry->eventId;
        row.name = design->bossName;
        row.nickName = design->bossTitle;
        row.commonResID = design->readBossIconID();
        row.openStatus = entry->isOpen;
        row.hpPCT = hpPercentOf(*entry);
        row.finallyKillPlayerName = entry->killerName;
        row.minute = std::max(entry->readTimeLeftInMinute(), 0);
    }
    bossPanel().showBossIndex().showBossList(std::move(rows));
    UIMain::instance().showPanel(UiConstant::PANEL_BOSS);
}

void BossModule::timerBossEvent() {
    for (const auto& entry : msgMainPage_->bossEntries) {
        const auto design = BossManager::instance().readBossStageData(entry->eventId);
        if (!design) continue;
        BossStageDData& state = mapBossStageDData_[entry->eventId];
        followSchedule(*entry, state.changeTime, *design);
        const int32_t minutes = entry->readTimeLeftInMinute();
        bossPanel().bossIndex().refreshTime(minutes, state.uiIndex);
        bossPanel().bossIndex().refreshOpenStatus(entry->isOpen, state.uiIndex);
        if (!currBossUIData_ || entry->eventId != currEventId_) continue;
        bossPanel().bossFightIndex().refreshTime(minutes, entry->isOpen);
        bossPanel().bossFightIndex().setBattleState(battleStateOf(*entry));
    }
}

void BossModule::onUIMainPageReturn() {
    PVPEntranceModule::instance().showPVPEntrancePanel();
    bossPanel().clearPanel();
    UIMain::instance().deletePanel(UiConstant::PANEL_BOSS);
    if (std::exchange(timerOn_, false))
        GlobalTimer::instance().removeAllCallback({this, &BossModule::timerBossEvent});
}

// ---------------------------------------------------------------- one boss

void BossModule::onUISingleBossEvent(const BossIndexEvent& event) {
    currEventId_ = event.data->id;
    currBossUIData_ = event.data;
    const auto design = currStageData();
    if (!design) return Utility::debug(*this, "The design data has no boss " + currEventId_);
    showBossValues();
    BossFightIndex& page = bossPanel().showBossFightIndex();
    page.playCashBattleBtnAni();
    page.setAddDamage(cutToWhole(100 * design->cashDmgParam));
    page.setBossNewReport(false);
    page.setTop10Data({});

    const auto request = std::make_shared<CBossSingleEventDataRequest>();
    request->eventDataId = currEventId_;
    GameMain::instance().link().sendMsg(std::shared_ptr<const NetMessage>(request));
}

void BossModule::showBossValues() {
    const auto design = currStageData();
    const auto entry = currMainPageInfo();
    if (!design || !entry) return;
    const int32_t attacksLeft =
        std::max(boundedCount(design->maxKillTimes) - boundedCount(entry->applyTimes), 0);
    BossFightIndex& page = bossPanel().bossFightIndex();
    page.initBossData(*currBossUIData_);
    page.setMaxRank(int64_t(entry->bestDailyIdx) + 1);
    page.setDamageRank(int64_t(entry->singleIdx) + 1);
    page.setTotalDamage(entry->singleDamage);
    page.setHaveBattleTimes(attacksLeft > 0);
    page.setBattleState(battleStateOf(*entry));
    page.setBattleTimes(attacksLeft);
    page.setMoneyBattleNeedMoney(design->readChallengeMoney(entry->applyTimes));
    page.setCashBattleNeedCash(design->readChallengeCash(entry->applyTimes));
    showRewardCount();
}

// The answer doesn't name its boss.
void BossModule::onSingleBossEvent(const SBossSingleEventDataResp& answer) {
    std::vector<BossDamageRankUiData> rows;
    for (const auto& entry : answer.infoList) {
        if (!entry) continue;
        auto& row = rows.emplace_back();
        row.name = entry->userName;
        row.damage = entry->damage;
        row.isMe = entry->isMe;
    }
    if (const auto panel = UIMain::instance().getPanel<PanelBoss>(UiConstant::PANEL_BOSS))
        panel->bossFightIndex().setTop10Data(rows);
}

// ---------------------------------------------------------------- an attack

void BossModule::applyToFight(Payment payment) {
    double& lastAttackTime = currStageDData().lastAttackTime;
    if (!GameUtil::checkTime(lastAttackTime, MIN_REQUEST_INTERVAL)) {
        const double wait = lastAttackTime + MIN_REQUEST_INTERVAL -
                            stage::World::current().get<stage::Clock>().milliseconds();
        const auto& texts = StringTable::inst();
        return ConfirmModule::instance().showSimpleConfirmPanel(
            texts.getStr(StringTable::CONFIRM_TITLE_ERROR),
            texts.getStr(StringTable::ARENA_ERROR_ATTACK_COOLING_DOWN,
                         {{"[$second]", int(wait / 1000) + 1}}));
    }
    CBossApplyToFight request;
    request.eventDataId = currEventId_;
    request.isCash = payment == Payment::cash;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onFightResult(const SBossFightResult& answer) {
    if (answer.code != SBossResponse::SUCCESS) {
        currStageDData().lastAttackTime = -1;
        return processErrorCode(answer.code);
    }
    User::instance().changeMoney(-std::max(answer.money, 0));
    User::instance().changeCash(-std::max(answer.cash, 0), Constant::CHANGE_CASH_TYPE_BOSS_APPLY_FIGHT);
    if (!currBossUIData_ || !currMainPageInfo()) return Utility::debug(*this, "No boss has been attacked.");
    takeStanding(answer);
    showBossValues();
    if (!answer.info) return;

    if (auto& records = currStageDData().msgRecordList) records->infoList.push_back(answer.info);
    showKillerText_ = answer.info->isKiller;
    bossPanel().bossFightIndex().setResultAniDamage(cutToWhole(answer.info->damage));
    bossPanel().bossFightIndex().playResultAni({this, &BossModule::greetKiller});
}

void BossModule::takeStanding(const SBossFightResult& answer) {
    SBossMainPageInfo& entry = *currMainPageInfo();
    entry.applyTimes = answer.applyTimes;
    entry.applyTimesPreDay = answer.applyTimesPreDay;
    entry.bossHpLeft = answer.bossHpLeft;
    entry.weeklyDamage = answer.weeklyDmg;
    entry.singleDamage = answer.singleDamage;
    entry.singleIdx = answer.singleIdx;
    entry.bestDailyIdx = answer.bestDailyIdx;
    entry.maxDmgOfBestDailyIdx = answer.maxDmgOfBestDailyIdx;
    entry.killerName = answer.killerName;
    bossPanel().bossIndex().refreshHp(hpPercentOf(entry), currStageDData().uiIndex);
    bossPanel().bossIndex().refreshFinallyKill(entry.killerName, currStageDData().uiIndex);
}

void BossModule::greetKiller() {
    if (!std::exchange(showKillerText_, false)) return;
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::BOSS_MSG_KILLER_GREETINGS, {{"[$boss]", currBossName()}}));
}

}  // namespace talvek
