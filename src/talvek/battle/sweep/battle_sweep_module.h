#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

class BattleStartSweepAway;
struct BattleSweepAwayChapterEvent;
struct BattleSweepAwayEvent;
struct BattleSweepAwayOffAndOnEvent;
struct SBattleSweepChapterResponse;

// Wins five-star stages of the hero campaign again, many at once and without a fight. The server keeps the
// ticks and switches, so each change goes out at once and the request only names the chapter.
class BattleSweepModule : public Module {
  public:
    static BattleSweepModule& instance();
    BattleSweepModule();

    void showPanelBattleSweep();

  private:
    void onClickItemSweepAway(const BattleSweepAwayEvent& event);
    void onClickSelectSubItemSweepAway(const BattleSweepAwayEvent& event);
    void onUiClickInstanceSub(const BattleSweepAwayChapterEvent& event);
    void onClickUponClickStartSweepAway();
    void OnClickSettingOffAndOn(const BattleSweepAwayOffAndOnEvent& event);
    void onClickBeginSweep();
    void onClickInstanceSweepBack();
    void onSweepResponse(const SBattleSweepChapterResponse& answer);

    void refresh();
    void onEnergyChanged();
    void showStages(const std::string& chapterId);
    void showSummary(std::string chapterId);
    void showEstimate(BattleStartSweepAway& summary) const;

    std::string userSelectChapterId_;  // of the summary; empty when it covers all chapters
};

}  // namespace talvek
