#pragma once

#include <optional>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/activity/login_bonus_ui_data.h"

namespace talvek {

struct ListItemEvent;

// The page from which login rewards are claimed, with a tip at its foot for new players.
class LoginBonusListPanel : public DisplayBase {
  public:
    LoginBonusListPanel();

    void showLoginBonusList(std::vector<LoginBonusUiData> rows, const std::optional<LoginBonusTip>& tip);

  private:
    void showTip(const std::optional<LoginBonusTip>& tip);
    void onRow(ListItemEvent& event);
    void showWhatWasTaken(const std::vector<LoginBonusUiData>& rows);

    // The row that was tapped last.
    std::string claimedId_;
    std::int32_t claimedDay_ = 0;  // the days after the first ones share an id
    std::weak_ptr<stage::Node> claimed_;
};

}  // namespace talvek
