#pragma once

#include "talvek/game/held_answer.h"
#include "talvek/msg/boss.h"
#include "talvek/pvp/threshold_rewards.h"
#include "talvek/ui/pvp/boss/boss_ui_data.h"

namespace talvek {

struct BossStageData;

// One world boss as the player knows it: what the server has said last, what follows from the schedule since
// then, and the boss's lists. Views are made from it and never written back. "DData" is dynamic data: what
// changes, beside the fixed design data.
class BossStageDData {
  public:
    void take(const SBossMainPageInfo& entry);
    void take(const SBossFightResult& result);  // of the player's own attack

    // The entry with the attacks since. Whether the boss is open, ask below.
    const SBossMainPageInfo& entry() const { return entry_; }
    std::shared_ptr<const BossStageData> design() const;  // null for one that the design data doesn't know
    ThresholdRewards attackRewards(const BossStageData& design);

    // Closes and opens the boss as its schedule has done by now. True if it has opened: then it is whole
    // again, and only the server knows how it and the player stand.
    bool followSchedule();
    bool isOpen() const { return isOpen_; }
    std::int32_t minutesToChange() const;  // until it closes or opens

    std::shared_ptr<BossUiData> readUiData(const BossStageData& design) const;
    std::int32_t hpPercent() const;

    int uiIndex = -1;  // its row in the list; -1 before it is listed
    double lastAttackTime = -1;
    HeldAnswer<SBossRecordListResp> msgRecordList{3000, NewConnection::keeps};
    HeldAnswer<SBossWeeklyRankingListResp> msgWeeklyRankList{10'000, NewConnection::keeps};

  private:
    SBossMainPageInfo entry_;
    ThresholdRewards::Claimed claimed_;
    bool isOpen_ = false;
    std::optional<double> changeTime_;  // by the server's clock; empty when it never changes
};

}  // namespace talvek
