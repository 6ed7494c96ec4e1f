#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Explains a mode of the game on a page of its own, and leads back to where the player asked.
class GameIntroModule : public Module {
  public:
    static constexpr int PREVIOUS_PANEL_LAST_BLOOD = 1;
    static constexpr int PREVIOUS_PANEL_BATTLE_LIST = 2;
    static constexpr int PREVIOUS_PANEL_ARENA = 3;
    static constexpr int PREVIOUS_PANEL_LEADER_SKILL = 4;
    static constexpr int PREVIOUS_PANEL_BOSS = 5;
    static constexpr int PREVIOUS_PANEL_TEMPLE = 6;

    static GameIntroModule& instance();
    GameIntroModule();

    // A clip file that doesn't exist gives an empty page.
    void showGameIntroPanel(const std::string& file, int source);

  private:
    void onConfirm();

    int source_ = 0;
};

}  // namespace talvek
