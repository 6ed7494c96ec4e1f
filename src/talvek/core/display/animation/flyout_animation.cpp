/*
 * Reads the content's coordinate in each step, moves it along one axis with a changing speed, and
 * calls its own stop() once the distance is used up.
 */
#include "talvek/core/display/animation/flyout_animation.h"

#include "talvek/core/util/utility.h"

namespace talvek {

FlyoutAnimation::FlyoutAnimation(const stage::NodePointer& content, Orientation orientation,
                                 int32_t speedInit, int32_t distanceMax,
                                 const ManualAnimationSettings& settings)
    : ManualAnimation(content, settings),
      orientation_(orientation),
      speedInit_(speedInit),
      distanceMax_(distanceMax),
      speed_(speedInit) {
    if (content) start_ = coordinate(*content);
}

void FlyoutAnimation::stop() {
    const auto held = hold();
    // The receiver of the stop event runs in here, so it still sees the content where the last
    // step left it.
    ManualAnimation::stop();
    speed_ = speedInit_;
    if (const auto content = this->content()) place(*content, start_ + direction() * distanceMax_);
}

// Positions and speeds are whole numbers, cut towards zero in every step.
void FlyoutAnimation::step(ManualAnimationEvent& event) {
    const int32_t now = coordinate(*event.aniContent), covered = direction() * (now - start_);
    const double move =
        double(speed_) * frameInterval() * event.counter / GlobalTimer::instance().frameRate();
    const auto next = int32_t(now + direction() * move);
    if (covered < 0) Utility::debug(*this, "It was moved back past its start: " + std::to_string(covered));
    // Stops before a step would overshoot: flying south from 0 with a distance of 300, a move from
    // 290 to 305 isn't drawn, and stop() sets 300 instead.
    if (covered < 0 || covered > distanceMax_ || direction() * (next - start_) > distanceMax_) {
        stop();
        return;
    }
    place(*event.aniContent, next);
    // With a counter of 1, a speed of 100 becomes 101 in the first half (101.5, cut) and 98 in the
    // second (98.9, cut).
    speed_ =
        int32_t(covered < distanceMax_ / 2.0 ? speed_ + event.counter * 1.5 : speed_ - event.counter * 1.1);
}

int32_t FlyoutAnimation::direction() const {
    return orientation_ == ORIENTATION_NORTH || orientation_ == ORIENTATION_WEST ? -1 : 1;
}

int32_t FlyoutAnimation::coordinate(const stage::Node& content) const {
    return int32_t(isUpright() ? content.y() : content.x());
}

void FlyoutAnimation::place(stage::Node& content, int32_t coordinate) const {
    if (isUpright())
        content.setY(coordinate);
    else
        content.setX(coordinate);
}

}  // namespace talvek
