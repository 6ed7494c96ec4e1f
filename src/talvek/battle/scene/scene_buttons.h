#pragma once

#include "talvek/core/gpu/animation/gpu_animation.h"

namespace talvek {

// A button of the battle scene, hidden at first. It gives way by a pixel under the finger; a finger that has
// left it can't come back for a click.
class SceneButton : public stage::Node {
  public:
    stage::Callback<void()> clickCallback;

  protected:
    SceneButton(const char* symbol, double scale);

  private:
    void setArmed(bool isArmed);
    void onRelease();

    bool isArmed_ = false;
};

// Asks for the next wave. Its arrow bobs while it is shown.
class ButtonGo : public SceneButton {
  public:
    explicit ButtonGo(double scale);
    void setShown(bool isShown);

  private:
    std::shared_ptr<GpuAnimation> bobbing_;
};

// Skips the rest of a wave.
class ButtonExit : public SceneButton {
  public:
    explicit ButtonExit(double scale) : SceneButton("ButtonExit", scale) {}
};

}  // namespace talvek
