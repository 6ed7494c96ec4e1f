#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct LoginBonusEvent;
struct SGetLoginRewardResponse;

// Gifts for the days on which the player has come, claimed one day after the other, and for holidays. The
// server counts the days. The screen opens on the way home, from the celebrations and after the battle that
// unlocks it, and leads back there.
class CumulativeLoginRewardModule : public Module {
  public:
    static CumulativeLoginRewardModule& instance();
    CumulativeLoginRewardModule();

    enum class Then { home, homeWithGuide, celebrations, campaign };  // when the player has seen them
    void showRewardPanel(Then then);
    void onClickLoginBonus();  // from the celebrations
    void onUserChangeExp();    // after a battle

    bool showPanelStatus = false;  // the last level that was reached is the one that opens them

  private:
    void showLoginRewardList();
    void onRow(LoginBonusEvent& event);
    void onRewardResponse(const SGetLoginRewardResponse& answer);
    void onClose();

    Then then_ = Then::home;
};

}  // namespace talvek
