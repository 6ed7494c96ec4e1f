#pragma once

#include <string_view>

#include "talvek/ui/share/common_button.h"

namespace talvek {

// Unused in this edition. A button that carries a count in each of its looks. A look holds its picture, the
// badge's ground and the badge's text, in this order.
class NumButton : public CommonButton {
  public:
    using CommonButton::CommonButton;

    void setTitleText(std::string_view text);  // "0" hides the badge
};

}  // namespace talvek
