#pragma once

#include "stage/node.h"

namespace talvek {

// The client's screen, once there is something to draw on: the background, the user interface above it, and
// the resolution that everything is drawn for. The battles read these.
class GpuMain : public stage::Listener {
  public:
    static constexpr int maxSize = 1280;  // pixels; larger screens show the same, enlarged

    static GpuMain& instance();
    GpuMain();

    stage::NodePointer bg;  // hidden until the logo is over, and while a battle is shown
    double deviceWidth = 0, deviceHeight = 0;
    double scaleFactor = 1;  // of the screen to these

  private:
    void adjustResolution();
    void drawBg2D(int width, int height);
    void adjustForAndroid();
    void handleKeys(stage::KeyEvent& event);
    void onExit();
    void onLostDeviceContext();
};

}  // namespace talvek
