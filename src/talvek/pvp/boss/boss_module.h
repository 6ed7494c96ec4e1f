#pragma once

#include <map>

#include "talvek/core/system/module.h"
#include "talvek/pvp/boss/boss_stage_d_data.h"

namespace talvek {

class PanelBoss;
struct BonusEvent;
struct BossStageData;
template <class Panel>
class Screen;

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
    void tell(std::int32_t code);

    static Screen<PanelBoss> screen();  // kept until the player goes back to the hub
    static void showBossPage();

    // The boss whose page was opened last, if any, and its rules.
    BossStageDData& currStageDData() { return mapBossStageDData_[currEventId_]; }
    std::shared_ptr<const BossStageData> currStageData() { return currStageDData().design(); }

    void onMainPage(const SBossMainPageDataResp& answer);
    void refreshMainPage();
    void askAgain();
    void updateOpenPages();
    void updateRow(const BossStageDData& boss);
    void timerBossEvent();
    void onUIMainPageReturn();

    void onUISingleBossEvent(const BossIndexEvent& event);
    void showBossValues();
    CBossSingleEventDataRequest topTenRequest() const;
    void askForTopTen();
    void onSingleBossEvent(const SBossSingleEventDataResp& answer);
    void applyToFight(Payment payment);
    void onFightResult(const SBossFightResult& answer);
    void greetKiller();

    void showRewardCount();
    void onUIShowRewardList();
    void fillRewardList();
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

    // Its entries are in the order of their rows; what has changed since stands in the bosses' own data.
    HeldAnswer<SBossMainPageDataResp> msgMainPage_{MIN_REQUEST_INTERVAL, NewConnection::ends};
    bool opensList_ = false;  // the list is shown as soon as the main page has come
    std::map<std::string, BossStageDData> mapBossStageDData_;
    bool timerOn_ = false;

    std::string currEventId_;
    bool showKillerText_ = false;
};

}  // namespace talvek
