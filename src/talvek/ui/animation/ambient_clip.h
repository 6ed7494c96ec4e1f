#pragma once

#include "stage/clip.h"

namespace talvek {

// The life in a scene that otherwise rests: lamps that flicker, embers, a gleam now and then. A symbol of
// content/ui/ has it with class="AmbientClip". It moves ten times a second only, and rests when nobody has
// touched the screen for a minute, so that a game left open doesn't heat the phone.
class AmbientClip : public stage::Clip {
  public:
    using Clip::Clip;

    void moveOn();  // at each beat

  protected:
    bool isMeasured() const override { return false; }
    void addedToStage() override;
};

// One that carries something to tap, which counts as any other node does.
class FloatingClip : public AmbientClip {
  public:
    using AmbientClip::AmbientClip;

  protected:
    bool isMeasured() const override { return true; }
};

}  // namespace talvek
