#pragma once

#include <string>
#include <string_view>

#include "talvek/core/system/module.h"

namespace talvek {

struct UIMainTopData;

// Answers the two bars that frame the main screens: each tab of the lower one leads to its feature, and the
// gold in the upper one to where it is sold. It also keeps both up to date with the player.
class MainModule : public Module {
  public:
    static MainModule& instance();
    MainModule();

    // Moves the highlight to a tab, by its event. Screens do this by themselves, as panels.inc says.
    void setBtnSelected(const std::string& type);
    void initUITop(const UIMainTopData& data);
    void refreshBottom();  // opens or locks the tabs that need a level

  private:
    void onHomePanelCashClick();
    void onPlayerChanged();
    void drawTop();
    void drawBottom();
    void onFeatureOpened(std::string_view feature);
};

}  // namespace talvek
