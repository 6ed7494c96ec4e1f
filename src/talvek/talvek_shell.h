#pragma once

#include "stage/callback.h"

namespace talvek {

// The first object of the client. It settles which edition this is, waits until the window has its size, and
// builds everything else.
class TalvekShell : public stage::Listener {
  public:
    static constexpr int MAX_FRAMES_BEFORE_START = 1;

    // The stage must be open.
    TalvekShell();

  private:
    void onFrame();
    void onResize();
    void start();

    int framesBeforeStart_ = MAX_FRAMES_BEFORE_START;
};

}  // namespace talvek
