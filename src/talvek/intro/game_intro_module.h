#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The page that explains a mode of the game: the arena, the world boss and others have a button for it. It
// takes the place of the mode's screen and leads back there.
class GameIntroModule : public Module {
  public:
    // Where the page was opened, and so where it leads back to.
    enum Source {
        PREVIOUS_PANEL_LAST_BLOOD = 1,
        PREVIOUS_PANEL_BATTLE_LIST = 2,
        PREVIOUS_PANEL_ARENA = 3,
        PREVIOUS_PANEL_LEADER_SKILL = 4,
        PREVIOUS_PANEL_BOSS = 5,
        PREVIOUS_PANEL_TEMPLE = 6,
    };

    static GameIntroModule& instance();
    GameIntroModule();
    void initModule(DisplayBase& ui) override;

    // `file` is a packaged clip. Without one the page is empty.
    void showGameIntroPanel(const std::string& file, Source source);

  private:
    void onConfirm();

    int source_ = 0;
};

}  // namespace talvek
