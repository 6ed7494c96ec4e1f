#pragma once

#include "stage/clip.h"

namespace talvek {

// The ground of every dialog: the screen beneath stays in sight, but dark, and gets no taps. It comes and
// goes softly.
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
