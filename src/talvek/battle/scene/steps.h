#pragma once

#include <functional>

#include "stage/callback.h"

namespace talvek {

// What a part of the battle has put off until later. Whatever is still pending when this object goes never
// happens, so nothing of one wave reaches into the next.
class Steps : public stage::Listener {
  public:
    using Step = std::function<void()>;

    // Runs the step after that time, in the next frame at the earliest.
    void after(double milliseconds, Step step);
    // Runs the step in the first later frame in which the condition holds.
    void when(std::function<bool()> condition, Step step);
    // For a motion or an effect to call at its end.
    stage::Callback<void()> callback(Step step) { return {this, "step", std::move(step)}; }
};

}  // namespace talvek
