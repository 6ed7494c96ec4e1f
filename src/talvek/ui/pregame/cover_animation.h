#pragma once

#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

// Whatever keeps moving on the cover.
class CoverAnimation : public UIAnimation {
  public:
    explicit CoverAnimation(std::string_view symbol) : UIAnimation(symbol) { repeat(); }

    void repeat() { registerStopCallback({this, &CoverAnimation::playUIAni}); }
    // It rests at its next end.
    void endRepeat() { registerStopCallback({}); }
};

}  // namespace talvek
