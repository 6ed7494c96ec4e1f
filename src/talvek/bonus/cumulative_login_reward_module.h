#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Gifts for the days on which the player has come.
class CumulativeLoginRewardModule : public Module {
  public:
    static CumulativeLoginRewardModule& instance();
    CumulativeLoginRewardModule();

    enum class Then { home, homeWithGuide };  // when the player has seen them
    void showRewardPanel(Then then);
    void onUserChangeExp();  // shows them after a battle

    bool showPanelStatus = false;  // the last level that was reached is the one that opens them

  private:
    void goHome(Then then);
};

}  // namespace talvek
