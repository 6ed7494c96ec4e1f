#pragma once

#include <memory>

#include "talvek/core/display/display_base.h"

namespace stage {
class Clip;
}

namespace talvek {

// What the player sees while the client waits for the server. It dims everything and takes all taps.
class ConnectingAnimation : public DisplayBase {
  public:
    ConnectingAnimation();

    void setSize(double width, double height) override;
    void showConnectAni();
    void hide() override;
    bool state() const { return state_; }

  private:
    void swallow(stage::Event& event) { event.stop(); }

    std::shared_ptr<stage::Clip> shade_, clip_;
    bool state_ = false;
};

}  // namespace talvek
