// A world boss's three lists: rewards for the day's attacks, the player's reports, and the week's ranking.

#include <algorithm>

#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/core/util/bounded.h"
#include "talvek/game/game_util.h"
#include "talvek/game/reward_grant.h"
#include "talvek/pvp/boss/boss_data.h"
#include "talvek/pvp/boss/boss_module.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/pvp/ranking_entries.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/pvp/boss/boss_fight_index.h"
#include "talvek/ui/pvp/boss/boss_lists.h"
#include "talvek/ui/pvp/boss/panel_boss.h"
#include "talvek/ui/screen.h"

namespace talvek {

// ---------------------------------------------------------------- rewards

void BossModule::showRewardCount() {
    BossStageDData& boss = currStageDData();
    const auto design = boss.design();
    const auto panel = screen().ifKept();
    if (!panel) return;
    // Rewards go by applyTimesPreDay, unlike the prices and the attacks left, which go by
    // applyTimes. Without design data the count is set to 0, so that no number of another boss
    // remains.
    panel->bossFightIndex().setBossRewardAmount(
        design ? int(boss.attackRewards(*design).due(boss.entry().applyTimesPreDay).size()) : 0);
}

void BossModule::onUIShowRewardList() {
    if (!currStageData()) return;
    screen().ensureOpen().showBossBonus();
    // Filling is kept apart from opening the page, because updateOpenPages fills the list again
    // while it is already on show.
    fillRewardList();
}

void BossModule::fillRewardList() {
    BossStageDData& boss = currStageDData();
    const SBossMainPageInfo& entry = boss.entry();
    const auto design = boss.design();
    const auto panel = screen().ifKept();
    if (!design || !panel) return;
    BossBonus& page = panel->bossBonus();
    page.showBonusList(boss.attackRewards(*design).readBonusUiData(boundedCount(entry.applyTimesPreDay)));
    // A negative index means that the player has no place yet, which the second argument tells the
    // page. Index 0 is place 1; adding 1.0 makes the sum a double, so a large index can't
    // overflow.
    page.setMyself(entry.maxDmgOfBestDailyIdx, entry.bestDailyIdx >= 0, toInteger(entry.bestDailyIdx + 1.0));
    page.initViewRewardData(readRankRewardUiData(design->bestRankRewards));
}

void BossModule::onUIRewardListBack() {
    showRewardCount();
    showBossPage();
}

void BossModule::onUIGetReward(const BonusEvent& event) {
    // The id of a row holds both the threshold and the index of a reward. onGetDailyRewards builds
    // the same id with RewardKey to find the row again.
    const auto key = RewardKey::parse(event.bonusId);
    if (!key) return Utility::debug(*this, "No reward has the id " + event.bonusId);
    CBossGetDailyReward request;
    request.eventId = currEventId_;
    request.attackTimes = key->threshold;
    request.rewardIdx = key->index;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onUIGetAllRewards() {
    CBossGetDailyReward request;
    request.eventId = currEventId_;
    // Needs no threshold or index. The answer lists the rewards granted, and the same handler
    // deals with one or many.
    request.getAll = true;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onGetDailyRewards(const SBossGetDailyRewardResp& answer) {
    const auto design = currStageData();
    if (!design) return Utility::debug(*this, "Rewards have come for no boss.");
    auto rewards = currStageDData().attackRewards(*design);
    const auto panel = screen().ifKept();
    RewardGrant grant;
    for (const auto& granted : answer.infoList) {
        if (!granted) continue;
        const RewardKey key{granted->attackTimes, granted->rewardIdx};
        const auto line = rewards.line(key);
        // A reward that the design data doesn't know is neither granted nor claimed. What counts
        // is the server's list and not what was asked for, so a partial answer claims only its own
        // part.
        if (!line) continue;
        grant.add(line, granted->uuidList);
        rewards.claim(key);
        // The panel may be gone by the time the answer comes. The reward is still granted then;
        // only the row has no list to leave.
        if (panel) panel->bossBonus().removeListItem(key.id());
    }
    GameUtil::showRewardResult(grant,
                               StringTable::inst().getStr(StringTable::LAST_BLOOD_MSG_TITLE_REWARD_RESULT));
    // Comes after the claims, so that the count on the boss's page no longer includes them.
    showRewardCount();
}

// ---------------------------------------------------------------- reports

void BossModule::onUIShowRecordList() {
    // Reports are held per boss, so switching to another one doesn't show the wrong list. If it is
    // too early to ask again, the held reports are shown.
    if (!currStageDData().msgRecordList.mayAsk()) return refreshRecordList();
    CBossGetRecordList request;
    request.eventId = currEventId_;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onFightRecordList(const SBossRecordListResp& answer) {
    currStageDData().msgRecordList.hold(answer);
    refreshRecordList();
}

void BossModule::refreshRecordList() {
    const auto& records = currStageDData().msgRecordList;
    if (!records) return Utility::debug(*this, "There are no reports to show.");
    const auto design = currStageData();
    std::vector<BossBattleReportUiData> rows;
    for (const auto& fight : records->infoList) {
        if (!fight) continue;
        auto& row = rows.emplace_back();
        row.id = fight->resultId;
        row.vsBossName = fight->bossName;
        // Without design data the report is still listed, just without a picture.
        if (design) row.commonResID = design->readBossIconID();
        row.damage = fight->damage;
        row.isKill = fight->isKiller;
    }
    screen().ensureOpen().showBossBattleReport().showReportList(std::move(rows));
}

void BossModule::onUIGetRecord(const BossBattleReportEvent& event) {
    CBossGetFightRecord request;
    request.eventId = currEventId_;
    request.resultId = event.data->id;
    // The request goes through the fight screen and not straight to the server, which is why tell
    // passes refusals on to that screen.
    FightScreen::instance().ask(request);
}

void BossModule::onFightRecord(const SBossFightRecord& answer) {
    if (answer.code == SBossResponse::SUCCESS) return CommonFightModule::instance().replay(answer);
    // Clears the attack pause, as onFightResult does on a refusal.
    currStageDData().lastAttackTime = -1;
    processErrorCode(answer.code);
}

// ---------------------------------------------------------------- the week's ranking

void BossModule::onUIShowWeeklyRankList() {
    if (!currStageDData().msgWeeklyRankList.mayAsk()) return refreshRankList();
    CBossGetWeeklyRankingList request;
    request.eventId = currEventId_;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onWeeklyRankingList(const SBossWeeklyRankingListResp& answer) {
    auto& ranking = currStageDData().msgWeeklyRankList;
    ranking.hold(answer);
    // Has to happen before refreshRankList, which reads the first entry and then the others
    // without a null check.
    std::erase(ranking->infoList, nullptr);
    refreshRankList();
}

void BossModule::refreshRankList() {
    const auto design = currStageData();
    const auto& ranking = currStageDData().msgWeeklyRankList;
    if (!design || !ranking) return;

    std::vector<BossDamageRankUiData> rows;
    // The ties start from the damage of the first entry, or from 0 for an empty list, where
    // front() would be undefined.
    RankTies ties(ranking->infoList.empty() ? 0 : ranking->infoList.front()->damage);
    for (const auto& ranked : ranking->infoList) {
        auto& row = rows.emplace_back(readRankingRow<BossDamageRankUiData>(*ranked));
        row.damage = ranked->damage;
        // The index counts from 0 and is widened before 1 is added. The ties receive this place
        // along with the damage, so rows must be passed in the order of the list.
        row.rankNo = ties.rankOf(ranked->damage, int64_t(ranked->idx) + 1);
    }
    BossDamageRank& page = screen().ensureOpen().showBossDamageRank();
    // The player's own row has to be read before showRankList below, since the rows are moved into
    // it and the iterator can't be used afterwards.
    if (const auto own = std::ranges::find_if(rows, &BossDamageRankUiData::isMe); own != rows.end()) {
        page.setMyself(own->damage, true, own->rankNo);
    } else {
        // A player outside the list has no row, and the page is told so by the false.
        page.setMyself({}, false);
    }
    // The weekly damage comes from the boss's main page entry and not from the rows, so it is
    // there even when the player has no row.
    page.showRankList(std::move(rows), design->bossName, currStageDData().entry().weeklyDamage);
    page.initViewRewardData(readRankRewardUiData(design->weeklyRankRewards));
}

void BossModule::onUIGetUserDetail(const BossDamageRankItemEvent& event) {
    CBossGetUserDetailInWeeklyRanking request;
    request.eventId = currEventId_;
    request.targetId = event.data->id;
    NetMessageHelper::sendMsg(request);
}

void BossModule::onUserDetailInWeeklyRankingList(const SBossUserDetailInWeeklyRankingResp& answer) {
    // The panel's way back leads to the page of the current boss, so without one there would be
    // nowhere to return to.
    if (currEventId_.empty()) return Utility::debug(*this, "A team has come for no boss.");
    PVPEntranceModule::instance().showUserDetailPanel(answer, {this, "back", [] { showBossPage(); }});
}

}  // namespace talvek
