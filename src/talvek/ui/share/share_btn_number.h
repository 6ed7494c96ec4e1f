#pragma once

#include <string>
#include <string_view>

#include "stage/node.h"

namespace talvek {

// The small count on a button or tab: letters to read, gifts to fetch, "2/5" tries left. It hides itself when
// there is nothing to count. ShareBtnNumber is the quiet one, ShareBtnRedNumber calls for the player.
class ShareBtnNumber : public stage::Node {
  public:
    explicit ShareBtnNumber(std::string_view symbol = "ShareBtnNumber");

    void setNumber(const std::string& number);
    // Off: numbers no longer show or hide the badge.
    void setZeroShow(bool zeroShow) { zeroShow_ = zeroShow; }

  private:
    bool zeroShow_ = true;
};

}  // namespace talvek
