#pragma once

#include "stage/clip.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// The life in a scene that otherwise rests: lamps that flicker, embers, a gleam now and then. A symbol of
// content/ui/ has it with class="AmbientClip". It moves ten times a second only, and rests when nobody has
// touched the screen for a minute, so that a game left open doesn't heat the phone.
class AmbientClip : public stage::Clip {
  public:
    explicit AmbientClip(std::string_view symbol);

  protected:
    bool isMeasured() const override { return false; }
    void addedToStage() override;
    void removedFromStage() override;

  private:
    void step();
    void touched();

    GlobalTimer::Id timer_ = 0;
    double lastTouch_ = 0;
};

}  // namespace talvek
