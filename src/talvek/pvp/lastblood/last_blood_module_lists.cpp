// The last blood's three lists: rewards for points, the reports of the current wave, and the week's ranking.

#include <algorithm>

#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/reward_grant.h"
#include "talvek/pvp/lastblood/last_blood_data.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/pvp/ranking_entries.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/bonus/panel_last_blood_bonus.h"
#include "talvek/ui/pvp/lastblood/last_b_index.h"
#include "talvek/ui/pvp/lastblood/last_b_lists.h"
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"
#include "talvek/ui/screen.h"

namespace talvek {

namespace {

// Heroes and equipment need one uuid for each card: a hero reward with an `amountMax` of 2 and a
// single uuid brings a warning and grants nothing. Other kinds skip that test.
void grantPointReward(const RewardGrant::Line& reward, const std::vector<std::string>& uuids) {
    const bool isCard = reward->type == Constant::CARD_TYPE_HERO || reward->type == Constant::CARD_TYPE_EQUIP;
    if (isCard && std::ssize(uuids) != reward->amountMax)
        return Utility::warnStatic("LastBloodModule", "The uuids don't fit the reward " + reward->rewardID);
    RewardGrant().add(reward, uuids);
}

void showPointRewards(const std::vector<RewardGrant::Line>& rewards) {
    RewardGrant::Lines lines;
    for (const auto& reward : rewards) lines.push_back(std::make_shared<RewardData>(*reward));
    GameUtil::showRewardResult(lines,
                               StringTable::inst().getStr(StringTable::LAST_BLOOD_MSG_TITLE_REWARD_RESULT));
}

}  // namespace

// ---------------------------------------------------------------- rewards

ThresholdRewards LastBloodModule::rewards() const {
    // Serves as the table while the event is unknown. It's static because the returned view would
    // outlive a local one.
    static const ThresholdRewards::Table none;
    const auto event = LastBloodManager::instance().readDesignData(eventDataId_);
    return {event ? event->mapReward : none, claimedRewardKeys_};
}

void LastBloodModule::setRewardCount(int32_t count) {
    rewardCount_ = boundedCount(count);
    if (const auto index = indexPage()) index->setLastBloodRewardAmount(rewardCount_);
}

void LastBloodModule::onUIRewardClick() {
    rewardScreen().open().showBonusList(rewards().readBonusUiData(pvpPtCurrent_));
}

void LastBloodModule::refreshUIReward() {
    if (const auto list = rewardScreen().ifShown())
        list->refreshBonusList(rewards().readBonusUiData(pvpPtCurrent_));
}

// Only asks; the reward is granted and marked when `onGetReward` handles the answer. An id that
// doesn't parse into a threshold and an index sends nothing.
void LastBloodModule::onUIRewardClaim(const BonusEvent& event) {
    const auto key = RewardKey::parse(event.bonusId);
    if (!key) return Utility::debug(*this, "No reward is called " + event.bonusId);
    CLastBGetReward request;
    request.eventDataId = eventDataId_;
    request.pvpPt = key->threshold;
    request.rewardIdx = key->index;
    NetMessageHelper::sendMsg(request);
}

// Points that aren't in the table end this with a warning. If only the index has no line, nothing
// is granted or shown, yet the key is marked and the count drops by one, say from 3 to 2.
void LastBloodModule::onGetReward(const SLastBGetRewardResp& answer) {
    const auto event = LastBloodManager::instance().readDesignData(eventDataId_);
    if (!event || !findIn(event->mapReward, answer.pvpPt))
        return Utility::warn(*this, "No rewards are known for " + std::to_string(answer.pvpPt) + " points");
    const RewardKey key{answer.pvpPt, answer.rewardIdx};
    if (const auto reward = rewards().line(key)) {
        grantPointReward(reward, answer.uuidList);
        showPointRewards({reward});
    }
    markClaimed(key);
    setRewardCount(rewardCount_ - 1);
}

// The request names no rewards; the `keyList` of the answer tells which ones were given.
void LastBloodModule::onUIRewardClaimAll() {
    if (!rewards().due(pvpPtCurrent_).empty()) NetMessageHelper::sendMsg(CLastBGetAllReward());
}

void LastBloodModule::onGetAllRewards(const SLastBGetAllRewardResp& answer) {
    std::vector<RewardGrant::Line> granted;
    for (const auto& id : answer.keyList) {
        const auto key = RewardKey::parse(id);
        const auto reward = key ? rewards().line(*key) : nullptr;
        // An id that doesn't parse or isn't in the table is passed over unmarked. With three ids,
        // one of them unknown, two are granted and shown together, and the count still goes to 0.
        if (!reward) continue;
        grantPointReward(reward, lookUp(answer.mapUuids, id));
        markClaimed(*key);
        granted.push_back(reward);
    }
    showPointRewards(granted);
    setRewardCount(0);
}

void LastBloodModule::markClaimed(RewardKey key) {
    // The view is a temporary, but its claim lands in `claimedRewardKeys_`, on which it was built.
    // The row also leaves a list that is kept but hidden.
    rewards().claim(key);
    if (const auto list = rewardScreen().ifKept()) list->removeListItem(key.id());
}

// ---------------------------------------------------------------- reports

void LastBloodModule::onUIRecordClick() {
    // If asking is allowed, the page waits for `onRecordList`; otherwise the held reports are used
    // at once.
    if (fightRecords_.mayAsk()) return NetMessageHelper::sendMsg(CLastBRequestRecordList());
    if (!fightRecords_ || fightRecords_->empty())
        return processErrorCode(SLastBResponse::FAIL_RECORD_LIST_NO_DATA);
    refreshUIRecordList();
}

// The gains of these fights have come with their pushes, and aren't given again.
void LastBloodModule::onRecordList(const SLastBRecordListResp& answer) {
    Records records;
    for (const auto& result : answer.infoList) {
        if (result) records.push_back(*result);
    }
    // Returning here leaves the held reports, the counts and the standing as they were, and
    // `max_element` below is sure of an element.
    if (records.empty()) return processErrorCode(SLastBResponse::FAIL_RECORD_LIST_NO_DATA);
    // Counted afresh from the whole list, not added to the old numbers: 5 reports with 3 wins give
    // 3 and 2.
    wave_.winTimes = int32_t(std::ranges::count(records, true, &SLastBFightResultInfo::bWin));
    wave_.loseTimes = int32_t(records.size()) - wave_.winTimes;
    // Must come before `hold`: the reference points into `records`, which is moved away there.
    takeStanding(*std::ranges::max_element(records, {}, &SLastBFightResultInfo::round));
    fightRecords_.hold(std::move(records));
    refreshUIRecordList();
}

void LastBloodModule::refreshUIRecordList() {
    const auto panel = screen().ifKept();
    if (!panel) return;
    auto& page = panel->showLastBBattleReportList();
    // The page is brought up in any case, but its rows are rebuilt only after something new. The
    // flag is cleared only once there is a panel, so the return above keeps it for the next time.
    if (!std::exchange(hasNewRecord_, false)) return;
    panel->lastBIndexPanel().setLastBloodNewReport(false);

    // Newest round first, sorted in the held list itself. The last line relies on this when it
    // takes `roundLeft` from the front.
    std::ranges::stable_sort(*fightRecords_, std::greater(), &SLastBFightResultInfo::round);
    std::vector<LastBBattleReportUiData> rows;
    for (const auto& result : *fightRecords_) {
        auto& row = rows.emplace_back();
        row.date = result.date;
        row.wave = result.wave;
        row.round = result.round;
        row.vsPlayerName = result.opponentName;
        // A loss is settled first, so combos matter for wins only: a win with `comboWinTimes` 2 is
        // a combo win, one with 0 a plain win.
        row.state = !result.bWin               ? PanelLastBlood::REPORT_LOSE
                    : result.comboWinTimes > 0 ? PanelLastBlood::REPORT_COMBO_WIN
                                               : PanelLastBlood::REPORT_WIN;
        row.ComboTimes = result.comboWinTimes;
        row.pvpPtComboA = result.comboPvpPt;
        row.roundUsed = result.roundUsed;
        row.exp = result.exp;
        row.pvpPoint = result.pvpPoint;
        row.money = result.money;
        row.isNew = result.isNew;
    }
    // `front()` needs at least one report; the two callers above turn an empty list away. A
    // negative `roundLeft` becomes 0.
    page.initData(std::move(rows), std::max(fightRecords_->front().roundLeft, 0));
}

void LastBloodModule::onUIGetRecord(const LastBBattleReportEvent& event) {
    CLastBGetRecord request;
    request.date = event.data->date;
    request.wave = event.data->wave;
    request.round = event.data->round;
    FightScreen::instance().ask(request);
}

void LastBloodModule::onGetRecord(const SLastBGetRecordResp& answer) {
    const bool isRefused = answer.code != SLastBResponse::SUCCESS;
    if (isRefused || !answer.info) {
        // A refusal keeps the server's code, while a success without `info` is reported as missing
        // data. Past this block `info` can be dereferenced.
        processErrorCode(isRefused ? answer.code : SLastBResponse::FAIL_RECORD_NO_DATA);
        return FightScreen::instance().refuse();
    }
    CommonFightModule::instance().enterFight(answer.attackers, answer.enemies, answer.info->bWin,
                                             answer.sequence, answer.leaderSequence, answer.maxRound);
}

// ---------------------------------------------------------------- the ranking

void LastBloodModule::onUIRankClick() {
    if (msgRankList_.mayAsk()) return NetMessageHelper::sendMsg(CLastBRequestRankList());
    refreshUIRankList();
}

void LastBloodModule::onRankList(const SLastBRankListResp& answer) {
    msgRankList_.hold(answer);
    // Done on the held copy, as `answer` is const. `refreshUIRankList` dereferences the entries
    // without a test.
    std::erase(msgRankList_->infoList, nullptr);
    hasNewRankList_ = true;
    refreshUIRankList();
}

void LastBloodModule::refreshUIRankList() {
    if (!msgRankList_ || msgRankList_->infoList.empty())
        return processErrorCode(SLastBResponse::FAIL_RANK_LIST_NOT_EXIST);
    const auto panel = screen().ifKept();
    if (!panel) return;
    auto& page = panel->showLastBRankList();
    if (!std::exchange(hasNewRankList_, false)) return;

    std::vector<LastBRankUiData> rows;
    // Stays empty, with `ownRank` at 0, when no row is the player's; `setMyself` gets both along
    // with the server's `isSelfIn`.
    std::optional<double> ownPoints;
    int32_t ownRank = 0;
    RankTies ties;
    for (const auto& entry : msgRankList_->infoList) {
        auto& row = rows.emplace_back(readRankingRow<LastBRankUiData>(*entry));
        row.rankNo = ties.rankOf(entry->pvpPt, entry->index);
        row.pvpPoint = entry->pvpPt;
        if (!row.isMe) continue;
        ownPoints = row.pvpPoint;
        ownRank = row.rankNo;
    }
    page.initData(std::move(rows));
    page.setMyself(ownPoints, msgRankList_->isSelfIn, ownRank);
}

void LastBloodModule::onUIRankShowDetail(const LastBRankItemCardClickEvent& event) {
    CLastBShowUserDetail request;
    request.targetUserId = event.data->id;
    NetMessageHelper::sendMsg(request);
}

void LastBloodModule::onUserDetail(const SLastBShowUserDetailResp& answer) {
    // The team screen is shared, so it has to be told where back leads: to this event's screen,
    // not to the hub.
    PVPEntranceModule::instance().showUserDetailPanel(answer, {this, "back", [] { screen().open(); }});
}

}  // namespace talvek
