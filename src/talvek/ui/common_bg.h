#pragma once

#include "stage/clip.h"

namespace talvek {

// The ground of every dialog: a strip with the title above, one with the buttons below, and between them
// the darkened tent, through which nothing shows. It comes and goes softly, and keeps taps from the screens
// beneath.
class CommonBg : public stage::Clip {
  public:
    CommonBg();

    void setSize(double width, double height);
    void fadeIn();
    void fadeOut();
    void showAtOnce();

  private:
    static constexpr int shownFrame = 9;
};

}  // namespace talvek
