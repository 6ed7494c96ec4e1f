#pragma once

#include "stage/painter.h"
#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace stage {
class Camera;
}

namespace talvek {

// The scanner: the camera's picture behind a window, down which a line sweeps. At the end of a sweep it hands
// what the window shows to the module, and rests until it is started again. Out of view it lets the camera
// go.
class ScanQR : public DisplayBase {
  public:
    static constexpr int FRAMES_PER_SECOND = 24;

    ScanQR();

    void setSize(double width, double height) override;
    int showAreaWidth() const;
    int showAreaHeight() const;

    void setDisplay(std::shared_ptr<stage::Camera> camera);  // null empties the display
    void setHasAlbum(bool hasAlbum);  // for the hint that stands where there is no camera
    void scanLineStart();
    void scanLineStop();
    double scanTimePerOne = 5000;  // milliseconds

  protected:
    void removedFromStage() override;

  private:
    void film();
    void onScanLineMove();
    void capture();

    double height_ = 960;
    stage::Rect window_;
    std::shared_ptr<stage::Camera> camera_;
    std::shared_ptr<const stage::Pixels> taken_;
    stage::Pixels filmed_;  // the same, upright
    std::optional<double> sweepStart_;
    GlobalTimer::Id sweep_ = 0, filming_ = 0;
};

}  // namespace talvek
