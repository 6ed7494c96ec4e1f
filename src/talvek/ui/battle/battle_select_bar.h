#pragma once

#include <array>

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// The strip above the campaign's list, two screens wide: the tabs of the three campaigns, and beside them the
// title of the open chapter, which slides in to take their place. It raises the events of `PanelBattle`.
class BattleSelectBar : public DisplayBase {
  public:
    enum Tab { normal, hero, event };

    BattleSelectBar();

    void showTabs(Tab chosen);
    void showChapter(const std::string& name);
    // A tab that isn't enabled is dimmed, and a tap on it tells the level.
    void setTabEnabled(Tab tab, bool enabled, int openLevel);
    void hide() override;  // what moves arrives at once

  private:
    struct Lock {
        bool isLocked = false;
        int openLevel = 0;
    };

    void onTab(Tab tab);
    void onReturn();
    void slide(double from, double to);
    void move();

    std::array<Lock, 3> locks_;
    int chosen_ = -1;
    double stripTarget_ = 0, highlightTarget_ = 0;
    GlobalTimer::Id moving_ = 0;
};

}  // namespace talvek
