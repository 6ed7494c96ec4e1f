#pragma once

#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

// The story between the player's name and his kingdom. It plays once and then asks for a tap.
class UserCreateOpening : public UIAnimation {
  public:
    UserCreateOpening();

    void setSize(double width, double height);
    void playAuto() { playUIAni(); }
    // The player has seen all of it and has tapped.
    void registerTapCallback(stage::Callback<void()> callback) { tapped_ = std::move(callback); }

  private:
    void finished();
    void onTap();

    stage::Callback<void()> tapped_;
};

}  // namespace talvek
