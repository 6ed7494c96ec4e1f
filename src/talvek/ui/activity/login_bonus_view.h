#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/activity/login_bonus_ui_data.h"

namespace talvek {

// A new player's remaining days side by side, and the rewards of the one that he taps. Nothing is claimed
// here.
class LoginBonusView : public DisplayBase {
  public:
    LoginBonusView();

    void setGuideBonusAry(std::vector<LoginBonusUiData> days);  // shows the first seven

  private:
    void select(std::size_t index);

    std::vector<LoginBonusUiData> days_;
};

}  // namespace talvek
