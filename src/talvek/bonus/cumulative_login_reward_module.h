#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Gifts for the days on which the player has come.
class CumulativeLoginRewardModule : public Module {
  public:
    static CumulativeLoginRewardModule& instance();

    enum class Then { home, homeWithGuide };  // when the player has seen them
    void showRewardPanel(Then then);

  private:
    void goHome(Then then);
};

}  // namespace talvek
