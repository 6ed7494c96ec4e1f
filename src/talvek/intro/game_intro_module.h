#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Explains a mode of the game on a page of its own, and leads back to where the player asked.
class GameIntroModule : public Module {
  public:
    static GameIntroModule& instance();
    GameIntroModule();

    // A clip file that doesn't exist gives an empty page. Without a way back, the current screen follows.
    void showGameIntroPanel(const std::string& file, stage::Callback<void()> back = {});
};

}  // namespace talvek
