#pragma once

#include <string_view>

#include "stage/button.h"

namespace talvek {

// Gives a node the sound of a button. Owners of buttons never play it themselves.
void clickWhenTapped(stage::Node& node);

// A button that shows what its layout draws, and clicks.
class CommonButton : public stage::Button {
  public:
    explicit CommonButton(std::string_view symbol = {});
};

}  // namespace talvek
