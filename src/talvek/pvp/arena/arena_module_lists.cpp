/*
 * Fills the arena's side pages: battle reports with replay and revenge, the rank list, and the
 * daily rewards. Reports and ranks follow one path: a click shows the held list if it is too early
 * to ask again, and otherwise sends a request whose answer is held and then shown. Rewards have no
 * list of their own; they are worked out from the rules, the claimed keys and the wins on the held
 * main page. A revenge only fills attack_ here and then takes the same way as an attack from the
 * map.
 */
#include <algorithm>

#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/reward_grant.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/arena/arena_module.h"
#include "talvek/pvp/arena/arena_views.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/pvp/arena/arena_index.h"
#include "talvek/ui/pvp/arena/arena_lists.h"
#include "talvek/ui/pvp/arena/panel_arena.h"
#include "talvek/ui/screen.h"

namespace talvek {

namespace {

// The steps are shared, so this changes the answer's own steps although the list is const. A
// second call would turn them back. Empty entries are skipped.
template <class Step>
void swapSides(const std::vector<std::shared_ptr<Step>>& steps) {
    for (const auto& step : steps) {
        if (step) step->isAttackerEnemy = !step->isAttackerEnemy;
    }
}

}  // namespace

// ---------------------------------------------------------------- reports and revenge

void ArenaModule::onUIRecordList() {
    // When a new request isn't due, the held reports are shown; applyFight() has added the fights
    // since then.
    if (!recordList_.mayAsk()) return showRecordList();
    NetMessageHelper::sendMsg(CArenaGetRecordList());
}

void ArenaModule::onRecordList(const SArenaGetRecordList& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return tell(answer.code);
    recordList_.hold(answer);
    showRecordList();
}

void ArenaModule::showRecordList() {
    if (!recordList_) return Utility::debug(*this, "There are no reports to show.");
    // The answer may come after the player has left, so the panel is opened again if need be, and
    // filled before its page is shown.
    PanelArena& panel = reopen();
    panel.arenaBattleReport().initData(arena::readReports(*recordList_));
    panel.showArenaBattleReport();
}

void ArenaModule::onUIReplay(const ArenaBattleReportEvent& event) {
    CArenaGetFightRecord request;
    request.recordUuid = event.data->id;
    request.isAttackRecord = event.data->battleType == PanelArena::BATTLE_ATTACK;
    FightScreen::instance().ask(request);
}

void ArenaModule::onFightRecord(const SArenaFightRecord& answer) {
    // The -1 says that the answer carries no count of purchases, and leaves the held one alone.
    if (answer.code != SArenaResponse::SUCCESS) return onAttackRefused(answer.code, -1);
    // A record is told from the attacker's side, and the scene wants the player's.
    if (!answer.amIAttacker) {
        swapSides(answer.sequence);
        swapSides(answer.leaderSequence);
    }
    // No callback is given, unlike after a new fight: nothing is booked, and no result page
    // follows.
    CommonFightModule::instance().replay(answer);
}

void ArenaModule::onUIRevengeFromList(const ArenaBattleReportEvent& event) {
    // The cooldown starts before anything is sent. The defence may be null when no reports are
    // held; the revenge then goes out by its id alone. The raw pointer stays valid, as the list's
    // owner returned by findDefence() lives until the call ends.
    if (beginCooldown()) revenge(event.data->id, findDefence(event.data->id).get());
}

void ArenaModule::onUIRevengeFromResult() {
    if (!lastFight_) return Utility::debug(*this, "There is no fight to avenge.");
    revenge(lastFightUuid_, lastFight_.get());
}

void ArenaModule::revenge(const std::string& recordId, const SArenaFightInfo* defence) {
    attack_.revengeRecordId = recordId;
    // Cleared even if no new opponent can be read, or the result page would show the one from an
    // earlier attack. The request itself needs only the record's id.
    attack_.opponent.reset();
    if (defence && defence->enemyInfo) attack_.opponent = arena::readMapRecord(*defence->enemyInfo, -1, true);
    sendAttack();
}

// Returns the held entry itself and not a copy, because applyFight() marks it as avenged through
// this pointer. Only defences are searched, and null means no list or no match.
std::shared_ptr<SArenaFightInfo> ArenaModule::findDefence(const std::string& recordId) const {
    if (!recordList_) return nullptr;
    for (const auto& defence : recordList_->defenseInfos) {
        if (defence && defence->resultId == recordId) return defence;
    }
    return nullptr;
}

// A revenge that takes place comes as a fight result.
void ArenaModule::onRevenge(const SArenaRevenge& answer) {
    if (answer.code != SArenaResponse::SUCCESS) onAttackRefused(answer.code, answer.updateBuyTimes);
}

// ---------------------------------------------------------------- the rank list

void ArenaModule::onUIRankList() {
    // Set before the request, as the answer is shown for whichever alliance is chosen when it
    // arrives.
    rankedAlliance_ = Constant::ALLIANCE_ALL;
    if (!rankList_.mayAsk()) return showRankList();
    NetMessageHelper::sendMsg(CArenaGetRankList());
}

void ArenaModule::onRankList(const SArenaGetRankList& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return tell(answer.code);
    rankList_.hold(answer);
    showRankList();
}

// After a reconnection no list is held.
void ArenaModule::onUIChangeAlliance(const ArenaRankChangeAllianceEvent& event) {
    rankedAlliance_ = event.alliance;
    // One list serves all alliances and is filtered when shown, so changing between them needs no
    // request.
    if (rankList_) return showRankList();
    NetMessageHelper::sendMsg(CArenaGetRankList());
}

void ArenaModule::showRankList() {
    if (!rankList_) return;
    auto rows = arena::readRanking(*rankList_, rankedAlliance_);
    PanelArena& panel = reopen();
    auto& page = panel.arenaRank();
    // Searched in the filtered rows, so a player outside the chosen alliance, or not ranked at
    // all, gets an empty entry. This must happen before the rows are moved into the page.
    if (const auto own = std::ranges::find_if(rows, &ArenaRankUiData::isMe); own != rows.end()) {
        page.setMyself(own->food, true, own->rankNo);
    } else {
        page.setMyself({}, false);
    }
    page.showRankList(std::move(rows), rankedAlliance_);
    page.initViewRewardData(readRankRewardUiData(ArenaManager::instance().rankRewards));
    panel.showArenaRank();
}

void ArenaModule::onUIUserDetail(const ArenaRankItemEvent& event) {
    CArenaGetUserDetail request;
    request.targetId = event.data->id;
    NetMessageHelper::sendMsg(request);
}

void ArenaModule::onUserDetail(const SArenaGetUserDetail& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return tell(answer.code);
    PVPEntranceModule::instance().showUserDetailPanel(answer, {this, "back", [this] {
                                                                   // Goes first, because it fills a panel that has to
                                                                   // be built anew with the held main page.
                                                                   reopen();
                                                                   screen().ensureOpen();
                                                               }});
}

// ---------------------------------------------------------------- the daily rewards

ThresholdRewards ArenaModule::dailyRewards() {
    return {ArenaManager::instance().mapDailyRewards, claimedRewardKeys_};
}

std::int32_t ArenaModule::winsToday() const {
    // Without a page or its statistics no win is known, and 0 is used. applyFight() replaces the
    // statistics, so the number follows each fight.
    return mainPage_ && mainPage_->statisticInfo ? mainPage_->statisticInfo->attackWinTimes : 0;
}

std::int32_t ArenaModule::dueRewardCount() {
    return mainPage_ ? std::int32_t(dailyRewards().due(winsToday()).size()) : 0;
}

void ArenaModule::onUIRewardList() {
    // The wins that decide which rewards are due come with the main page, so it is fetched first,
    // and the player lands on the index.
    if (!mainPage_) return showPanel();
    PanelArena& panel = reopen();
    fillRewardList(panel);
    panel.showArenaBonus();
}

void ArenaModule::fillRewardList(PanelArena& panel) {
    panel.arenaBonus().showBonusList(dailyRewards().readBonusUiData(winsToday()));
}

void ArenaModule::onUIClaimReward(const BonusEvent& event) {
    // The id of a list row carries both the wins needed and the place among the rewards for them.
    // A row for 5 wins and index 0 is asked for with winTimes 5 and rewardIdx 0. An id that can't
    // be parsed sends nothing.
    const auto key = RewardKey::parse(event.bonusId);
    if (!key) return Utility::debug(*this, "No reward has the id " + event.bonusId);
    CArenaGetDailyReward request;
    request.winTimes = key->threshold;
    request.rewardIdx = key->index;
    NetMessageHelper::sendMsg(request);
}

void ArenaModule::onDailyReward(const SArenaGetDailyReward& answer) {
    if (answer.code != SArenaResponse::SUCCESS) return tell(answer.code);
    PanelArena& panel = reopen();
    auto rewards = dailyRewards();
    RewardGrant grant;
    // One answer can grant several rewards. Empty entries are skipped, and so are those for which
    // the rules have no line; they are neither shown nor marked as claimed.
    for (const auto& granted : answer.rewards) {
        if (!granted) continue;
        const RewardKey key{granted->winTimes, granted->rewardIdx};
        const auto line = rewards.line(key);
        if (!line) continue;
        grant.add(line, granted->uuidList);
        rewards.claim(key);
        panel.arenaBonus().removeListItem(key.id());
    }
    // Shown once after the loop, so that several rewards share one result.
    GameUtil::showRewardResult(grant,
                               StringTable::inst().getStr(StringTable::LAST_BLOOD_MSG_TITLE_REWARD_RESULT));
    // Counted last, after the loop has claimed its lines, so the index doesn't go on announcing
    // them.
    panel.arenaIndex().setRewardsNum(dueRewardCount());
}

}  // namespace talvek
