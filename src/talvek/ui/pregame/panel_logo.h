#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// The very first thing that a player sees: the makers' sign, once.
class PanelLogo : public DisplayBase {
  public:
    PanelLogo();

    void setSize(double width, double height) override;
    void show() override;
    void hide() override;

  private:
    void finished();

    bool isFinished_ = false;
};

}  // namespace talvek
