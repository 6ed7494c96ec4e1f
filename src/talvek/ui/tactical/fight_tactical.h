#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/battle/battle_land.h"
#include "talvek/ui/tactical/team_grid.h"

namespace talvek {

class ShareCheckBox;

// The page of the tactics panel on which the team is arranged: a title, the team grid, the slider with the
// fight modes that the stage's stars allow, and the start button. It raises the events of `PanelTactical`.
class FightTactical : public DisplayBase {
  public:
    FightTactical();

    void show() override;  // no star is lit, and only the first mode is open

    void setSize(double width, double height) override;

    void setPanelType(int type);  // a panel mode of PanelTactical
    void setPlace(const std::string& place) { showBattleLand(child("land"), place, width_, height_); }
    void setInstanceName(std::string_view name);
    void initData(TeamUiData heros) { grid().initData(std::move(heros)); }
    std::vector<std::string> heroIds() const { return grid().heroIds(); }  // as the player has arranged them
    void clear() { grid().clear(); }
    void UIStartFight();

    // Stars are 1 to 5 and modes 1 to 3; other values change nothing. Without the slider the mode is 1.
    void setShowAutoCombat(bool shown);
    void setRank(int stars);
    void setMaxMode(int mode);
    void setCurrMode(int mode);
    int currMode() const;

  private:
    TeamGrid& grid() const { return child<TeamGrid>("team_mc"); }
    ShareCheckBox& slider() const;
    void showSlider(bool shown);
    void lightStars(int stars);
    void showModeLabels();
    void onBack();
    void onLastBloodBack();

    double width_ = 640, height_ = 960;
    int panelType_ = 0;
    bool campaignHasSlider_ = false;
};

}  // namespace talvek
