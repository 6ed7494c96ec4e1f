#pragma once

#include <map>
#include <optional>

#include "talvek/core/system/module.h"
#include "talvek/msg/boss.h"
#include "talvek/pvp/threshold_rewards.h"
#include "talvek/ui/pvp/boss/boss_ui_data.h"

namespace talvek {

class PanelBoss;
struct BonusEvent;
struct BossStageData;

// What the client keeps of one boss besides its entry of the main page.
struct BossStageDData {
    int uiIndex = 0;                   // its row in the list
    std::optional<double> changeTime;  // the server's time at which it closes or opens; none for never
    std::optional<SBossRecordListResp> msgRecordList;
    std::optional<SBossWeeklyRankingListResp> msgWeeklyRankList;
    double lastAttackTime = -1, recordListRequestTime = -1, rankListRequestTime = -1;
};

// The world bosses, whom all players fight together. Each opens by its schedule; an attack costs money or,
// for more damage, cash, and the server tells what it did. Rewards, reports and the week's ranking are in
// boss_module_lists.cpp.
class BossModule : public Module {
  public:
    static BossModule& instance();
    BossModule();

    void showPanel();

  private:
    static constexpr double MIN_REQUEST_INTERVAL = 1000;
    enum class Payment { money, cash };

    // Passes an answer that has succeeded to its handler, and any other to `processErrorCode`.
    template <class Answer, void (BossModule::*handler)(const Answer&)>
    void onAnswer(const Answer& answer);
    void processErrorCode(std::int32_t code);

    static PanelBoss& bossPanel();
    static void returnToBossPage();  // from another screen

    // Of the boss whose page was opened last. The first two may be missing.
    std::shared_ptr<const BossStageData> currStageData() const;
    std::shared_ptr<SBossMainPageInfo> currMainPageInfo() const;
    BossStageDData& currStageDData() { return mapBossStageDData_[currEventId_]; }
    std::string currBossName() const { return currBossUIData_ ? currBossUIData_->name : ""; }

    void onMainPage(const SBossMainPageDataResp& answer);
    void refreshMainPage();
    void timerBossEvent();
    void onUIMainPageReturn();

    void onUISingleBossEvent(const BossIndexEvent& event);
    void showBossValues();
    void onSingleBossEvent(const SBossSingleEventDataResp& answer);
    void applyToFight(Payment payment);
    void onFightResult(const SBossFightResult& answer);
    void takeStanding(const SBossFightResult& answer);
    void greetKiller();

    void showRewardCount();
    void onUIShowRewardList();
    void onUIRewardListBack();
    void onUIGetReward(const BonusEvent& event);
    void onUIGetAllRewards();
    void onGetDailyRewards(const SBossGetDailyRewardResp& answer);

    void onUIShowRecordList();
    void onFightRecordList(const SBossRecordListResp& answer);
    void refreshRecordList();
    void onUIGetRecord(const BossBattleReportEvent& event);
    void onFightRecord(const SBossFightRecord& answer);

    void onUIShowWeeklyRankList();
    void onWeeklyRankingList(const SBossWeeklyRankingListResp& answer);
    void refreshRankList();
    void onUIGetUserDetail(const BossDamageRankItemEvent& event);
    void onUserDetailInWeeklyRankingList(const SBossUserDetailInWeeklyRankingResp& answer);

    // Its entries are in the order of their rows. The count-down, attacks and claims keep them up to date.
    std::optional<SBossMainPageDataResp> msgMainPage_;
    double mainPageRequestTime_ = -1;
    std::map<std::string, BossStageDData> mapBossStageDData_;
    bool timerOn_ = false;

    std::string currEventId_;
    std::shared_ptr<BossUiData> currBossUIData_;  // the very record of its row
    bool showKillerText_ = false;
};

}  // namespace talvek
