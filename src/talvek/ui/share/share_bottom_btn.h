#pragma once

#include <memory>
#include <string>

#include "stage/node.h"

namespace talvek {

class ShareBtnNumber;

// One tab at the bottom of a screen: a plate that tells whether it is chosen, a label, and a badge with a
// count. What a tap does is up to its screen.
class ShareBottomBtn : public stage::Node {
  public:
    ShareBottomBtn();

    void setSelect(bool select);
    void setDisabled(bool disabled);
    void setPic(stage::NodePointer pic);
    void setNumber(const std::string& number);
    // Calls for the player, in place of the quiet badge. Before the first number.
    void setNumIsRed(bool red);

  private:
    std::shared_ptr<ShareBtnNumber> amountMc_;
};

}  // namespace talvek
