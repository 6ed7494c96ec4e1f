#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// A screen of the mall that has a single page. Its layout begins with a picture named "background", which
// grows to cover the screen.
class MallScreen : public DisplayBase {
  public:
    using DisplayBase::DisplayBase;

    void setSize(double width, double height) override;
};

}  // namespace talvek
