/*
 * Holds one boss's state between server answers. A page entry replaces the whole state, the result
 * of the player's own attack updates parts of it, and view data is built from both with the design
 * data. The open flag moves only in followSchedule, so that has to run before isOpen,
 * minutesToChange or readUiData can tell the present state.
 */
#include "talvek/pvp/boss/boss_stage_d_data.h"

#include <algorithm>
#include <cmath>

#include "talvek/core/util/number_text.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/pvp/boss/boss_data.h"

namespace talvek {

void BossStageDData::take(const SBossMainPageInfo& entry) {
    entry_ = entry;
    claimed_ = entry.mapClaimedRewards;
    isOpen_ = entry.isOpen;
    // The seconds left become a moment on the server's millisecond clock, so nothing has to count
    // down. A negative value counts as due now.
    changeTime_ = Utility::getServerTime() + 1000.0 * std::max(entry.timeLeft, 0);
}

void BossStageDData::take(const SBossFightResult& result) {
    entry_.applyTimes = result.applyTimes;
    entry_.applyTimesPreDay = result.applyTimesPreDay;
    entry_.bossHpLeft = result.bossHpLeft;
    entry_.weeklyDamage = result.weeklyDmg;
    entry_.singleDamage = result.singleDamage;
    entry_.singleIdx = result.singleIdx;
    entry_.bestDailyIdx = result.bestDailyIdx;
    entry_.maxDmgOfBestDailyIdx = result.maxDmgOfBestDailyIdx;
    entry_.killerName = result.killerName;
    // The fight joins the record list only while one is held; a list begun here would contain this
    // fight alone.
    if (result.info && msgRecordList) msgRecordList->infoList.push_back(result.info);
}

std::shared_ptr<const BossStageData> BossStageDData::design() const {
    return BossManager::instance().readBossStageData(entry_.eventId);
}

ThresholdRewards BossStageDData::attackRewards(const BossStageData& design) {
    return {design.challengeRewards, claimed_};
}

bool BossStageDData::followSchedule() {
    const auto rules = design();
    const double now = Utility::getServerTime();
    bool hasOpened = false;
    // Several changes may lie behind, for instance a closing and the next opening: then two turns
    // run and the result is true. Each new moment is reckoned from the previous change, not from
    // now, so a late call doesn't shift the schedule.
    while (rules && changeTime_ && *changeTime_ <= now) {
        isOpen_ = !isOpen_;
        hasOpened |= isOpen_;
        changeTime_ =
            isOpen_ ? *changeTime_ + rules->readOpenDuration() : rules->readNextOpening(*changeTime_);
    }
    return hasOpened;
}

std::int32_t BossStageDData::minutesToChange() const {
    if (!changeTime_) return 0;
    // Whole seconds first: the server tells no less.
    const double seconds =
        std::ceil((*changeTime_ - Utility::getServerTime()) / Constant::MILLISECOND_PER_SECOND);
    // 61 seconds give 2 minutes, and a moment already past gives 0.
    return toInteger(std::ceil(std::max(seconds, 0.0) / 60));
}

std::int32_t BossStageDData::hpPercent() const {
    if (entry_.bossTotalHp == 0) return 0;
    return std::int32_t(
        std::clamp<std::int64_t>(cutToWhole(100 * entry_.bossHpLeft / entry_.bossTotalHp), 0, 100));
}

std::shared_ptr<BossUiData> BossStageDData::readUiData(const BossStageData& design) const {
    auto view = std::make_shared<BossUiData>();
    view->id = entry_.eventId;
    view->name = design.bossName;
    view->nickName = design.bossTitle;
    view->commonResID = design.readBossIconID();
    view->openStatus = isOpen_;
    view->hpPCT = hpPercent();
    view->finallyKillPlayerName = entry_.killerName;
    view->minute = minutesToChange();
    return view;
}

}  // namespace talvek
