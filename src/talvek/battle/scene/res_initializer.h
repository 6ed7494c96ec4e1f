#pragma once

#include "stage/callback.h"

namespace talvek {

// Reads what every battle needs while the login is under way, and chooses by the picture quality whether
// battles run at 60 or at 30 frames a second. The choice holds for the rest of the run.
class ResInitializer : public stage::Listener {
  public:
    static constexpr int FULL_FRAME_RATE = 60;

    static ResInitializer& instance();

    // Only the first call of a run counts.
    void startLoading(double width, double height);

    // High (0) until the loading has started.
    int quality() const { return quality_; }
    int frameRate() const { return quality() == 0 ? FULL_FRAME_RATE : FULL_FRAME_RATE / 2; }

  private:
    void prepareNext();  // a little each frame

    bool isStarted_ = false;
    int quality_ = 0;
    double scale_ = 1;
};

}  // namespace talvek
