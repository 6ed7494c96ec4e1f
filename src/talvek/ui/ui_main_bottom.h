#pragma once

#include <string>

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// The six tabs along the bottom of the main screens, with a highlight that slides to the chosen one. Each
// raises its event, and MainModule shows that feature. The hub for fights between players and the mall open
// at a level; until then they are dimmed, and a tap tells which level it is.
class UIMainBottom : public DisplayBase {
  public:
    enum class Tab { home, battle, crown, mall, friends, system };

    UIMainBottom();
    void setSize(double width, double height) override;

    // As if the player had tapped them.
    void onBtnBattleClicked();
    void onBtnFriendsClicked();
    // Chooses a tab and raises nothing; also a locked one. UIMain lights the one that the current screen
    // belongs to.
    void light(Tab tab);
    void setBtnSelected(std::string_view event);
    // Unused in this edition.
    const std::string& currentEvent() const { return currentEvent_; }
    static const char* eventOf(Tab tab);

    void setBtnMallIsEnabled(bool open, int openLevel);
    void setBtnCrownIsEnabled(bool open, int openLevel);

  private:
    struct TabButton;
    struct Lock {
        const char *button, *mouse, *notice;
        int openLevel = 0;
    };
    static const std::vector<TabButton>& tabs();

    void choose(const TabButton& tab);
    void tapped(stage::Event& event);
    void slideTo(int x);
    void slide();

    void setIsEnabled(Lock& lock, bool open, int openLevel);
    void lockTapped(stage::Event& event);
    void showNotice(const Lock& lock);

    Lock mall_{"btn_mall", "mallMouse", "mall_open_ani"}, crown_{"btn_crown", "crownMouse", "open_ani"};
    int iconBgTarget_ = 0;
    int steppers_ = 0;  // each selection adds one, and together they move the highlight faster
    GlobalTimer::Id sliding_ = 0;
    std::string currentEvent_;
};

}  // namespace talvek
