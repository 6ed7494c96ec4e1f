#pragma once

#include <string>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/ui_main_top_data.h"

namespace talvek {

// The bar across the top of the main screens: who the player is, energy, experience, money, gold, loyalty.
// It is filled after each login; then whoever changes one of the values tells it. A tap on the experience
// shows how much is missing, a tap on the gold leads to the shop for it.
class UIMainTop : public DisplayBase {
  public:
    static constexpr const char* EVENT_UIMAIN_TOP_CASH_CLICKED = "event_uimian_top_cash_clicked";

    UIMainTop();
    void setSize(double width, double height) override;

    void initUITop(const UIMainTopData& data);
    void refreshUITop(const UIMainTopData& data);  // draws only what differs

    // It may lie above the maximum. Below it, the time until the next point is shown.
    void changeEnergy(int energy, int energyMax);
    void changeExperience(int experience, int experienceMax);
    void changeLevel(int level);
    void changeRank(const std::string& rank);
    void changeMoney(int money);
    void changeCash(int cash);
    void changeLoyalty(int loyalty);
    void setRegenTime(int seconds);

  private:
    void drawKingdom(int alliance);
    void drawExperienceDetails(int experience, int experienceMax);
    void showExperienceDetails();
    void hideExperienceDetails();
    void experienceDetailsHidden();
    void cashTapped();

    bool filled_ = false;
    UIMainTopData shown_;
    stage::NodePointer needMc_;  // the details of the experience; they travel from clip to clip
};

}  // namespace talvek
