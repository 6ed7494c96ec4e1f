#pragma once

#include <memory>
#include <vector>

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

struct HeroUiData;

// The five slots of a lineup as a title bar, with a back button and a highlight that glides to the chosen
// one. It only reports taps: its screen shows that slot and calls `select`.
class HeroTeamDetailInfo : public DisplayBase {
  public:
    static constexpr int TEAM_NUM = 5;

    HeroTeamDetailInfo();

    // The heroes by slot; an entry may be null or missing.
    void initData(const std::vector<std::shared_ptr<HeroUiData>>& heros);
    void select(int index);

    void registerBackCallback(stage::Callback<void()> callback) { backCallback_ = std::move(callback); }
    void registerShowHeroInfoCallback(stage::Callback<void(int)> callback) {
        showHeroInfoCallback_ = std::move(callback);
    }

  private:
    void onBack() { backCallback_(); }
    void moveHighlight();

    stage::Callback<void()> backCallback_;
    stage::Callback<void(int)> showHeroInfoCallback_;
    double iconBgTarget_ = 0;
    std::vector<GlobalTimer::Id> steps_;  // one for each selection on the way, so that a second one is faster
};

}  // namespace talvek
