/*
 * Shows the camera's picture behind a window and hands out the part inside it when a sweep ends.
 * Two timers drive it: one fetches pictures while there is a camera, the other moves the line from
 * scanLineStart until the sweep ends or is stopped. Both ids are zero while their timer isn't
 * running. The two meet in filmed_, the upright picture that film stores and capture cuts from, so
 * setSize must have placed the window before a sweep starts.
 */
#include "talvek/ui/friend/scan_qr.h"

#include "stage/bitmap.h"
#include "stage/camera.h"
#include "stage/clock.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {
namespace {

constexpr double AREA_OFFSET = 12;  // from the frame's edge to the window
constexpr double displayTop = UiConstant::UI_TITLE_HEIGHT;
constexpr int previewSide = 50;

void showPixels(stage::Node& holder, const stage::Pixels& pixels) {
    auto& pictures = stage::World::current().get<stage::Pictures>();
    DisplayUtil::replaceContent(
        holder,
        pixels.data.empty() ? nullptr : stage::make<stage::Image>(pictures.fromPixels("camera", pixels)));
}

}  // namespace

ScanQR::ScanQR() : DisplayBase("ScanQR") {
    raiseOnTap("title.btn_back", PanelFriends::EVENT_PANEL_SCAN_QR_BACK);
    // The button has to be in the title before the next call can find it under title.auto_btn.
    child<SelectListTitle>("title").setAutoBtn(
        stage::World::current().get<stage::Symbols>().create<DisableStyleSimpleButton>("BtnSelectPic"));
    raiseOnTap("title.auto_btn.BtnSelectPic", PanelFriends::EVENT_PANEL_SCAN_QR_SELECT_PIC);
    // Brings the line, the preview and the hint into the state without a camera from the start.
    setDisplay(nullptr);
}

void ScanQR::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    height_ = height;
    auto& frame = child("scan_area");
    frame.setPosition(int((showAreaWidth() - frame.width()) / 2),
                      int((showAreaHeight() - frame.height()) / 2 + displayTop));
    // The window lies 12 inside the frame on every side, so a frame 424 wide leaves 400.
    window_ = {frame.x() + AREA_OFFSET, frame.y() + AREA_OFFSET, frame.width() - 2 * AREA_OFFSET,
               frame.height() - 2 * AREA_OFFSET};
    child("scan_line").setPosition(window_.x, window_.y);
    child("dropHint").setPosition(window_.x + window_.width / 2, window_.y + window_.height / 2);

    const double right = window_.x + window_.width, bottom = window_.y + window_.height;
    // Four rectangles darken all but the window: above, left, right and below. They are matched to
    // the children of "shades" by index, so there must be at least four.
    const stage::Rect shades[] = {{0, displayTop, width, window_.y - displayTop},
                                  {0, window_.y, window_.x, window_.height},
                                  {right, window_.y, width - right, window_.height},
                                  {0, bottom, width, height - bottom}};
    for (std::size_t index = 0; index < std::size(shades); ++index) {
        auto& shade = *child("shades").children()[index];
        shade.setPosition(shades[index].x, shades[index].y);
        // The size is given as a scale, which fits only shades that measure one unit by one unit
        // unscaled.
        shade.setScale(shades[index].width, shades[index].height);
    }
}

int ScanQR::showAreaWidth() const {
    return int(PagedPanel::PAGE_WIDTH);
}

int ScanQR::showAreaHeight() const {
    return int(height_ - displayTop);
}

void ScanQR::setHasAlbum(bool hasAlbum) {
    child("dropHint.withAlbum").setVisible(hasAlbum);
    child("dropHint.withoutAlbum").setVisible(!hasAlbum);
}

void ScanQR::setDisplay(std::shared_ptr<stage::Camera> camera) {
    auto& timer = GlobalTimer::instance();
    // The old timer goes before the camera is exchanged, so that there is never more than one.
    timer.removeCallback(std::exchange(filming_, 0));
    camera_ = std::move(camera);
    for (const char* part : {"scan_line", "preview"}) child(part).setVisible(camera_ != nullptr);
    child("dropHint").setVisible(!camera_);
    // Called at once and not just by the timer, so the old picture gives way immediately, and also
    // when there is no camera and no timer will run.
    film();
    if (camera_) {
        filming_ = timer.addCallback({this, &ScanQR::film}, 1000.0 / FRAMES_PER_SECOND,
                                     GlobalTimer::Repeat::loopFromLast);
    }
}

void ScanQR::film() {
    const auto latest = camera_ ? camera_->picture() : nullptr;
    // Pictures are compared by pointer, so turning and drawing are skipped while the camera still
    // gives the same one. A picture changed in place would go unnoticed.
    if (std::exchange(taken_, latest) == latest) return;
    filmed_ = latest ? stage::turnedClockwise(*latest) : stage::Pixels();
    showPixels(child("display"), filmed_);
}

void ScanQR::scanLineStart() {
    // A sweep that is under way is dropped, so calling this twice starts again from the top with
    // one timer.
    scanLineStop();
    sweep_ = GlobalTimer::instance().addCallback({this, &ScanQR::onScanLineMove});
}

void ScanQR::scanLineStop() {
    GlobalTimer::instance().removeCallback(std::exchange(sweep_, 0));
    sweepStart_.reset();
    child("scan_line").setY(window_.y);
}

void ScanQR::removedFromStage() {
    DisplayBase::removedFromStage();
    GlobalTimer::instance().removeCallback(std::exchange(filming_, 0));
    // The camera is let go here, so setDisplay must be called again before the view can film once
    // more.
    camera_ = nullptr;
    scanLineStop();
}

void ScanQR::onScanLineMove() {
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // Time counts from the first tick and not from scanLineStart, so a delay before it doesn't
    // make the line jump.
    if (!sweepStart_) sweepStart_ = now;
    // With a window 400 high and 5000 ms per sweep, the line is 200 down after 2500 ms. The sweep
    // ends at the first tick that gives more than 400, from 5012.5 ms on.
    const double way = std::floor((now - *sweepStart_) / scanTimePerOne * window_.height);
    child("scan_line").setY(window_.y + way);
    if (way <= window_.height) return;
    // Stopped before the capture, because the event's handler may start the next sweep, which a
    // later stop would end.
    scanLineStop();
    capture();
}

void ScanQR::capture() {
    // The picture begins below the title, so the title's height comes off the window's y.
    const stage::Rect part{window_.x, window_.y - displayTop, window_.width, window_.height};
    auto seen = stage::drawOnWhite(filmed_, part, int(window_.width), int(window_.height));
    // The preview is drawn first, since the next line moves the pixels away.
    showPixels(child("preview.capture"), stage::drawOnWhite(seen, previewSide, previewSide));
    invokeCallback(ScanQRFinishDisplayEvent(PanelFriends::EVENT_PANEL_SCAN_QR_FINISH, std::move(seen)));
}

}  // namespace talvek
