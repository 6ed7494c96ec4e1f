/*
 * Works out each position from the start and a frame number that follows from the time, so late
 * frames lose no distance.
 */
#include "talvek/ui/animation/move_animation.h"

#include <algorithm>
#include <cmath>

namespace talvek {

// The step loses its fraction: from 0 to 95 it is 9 a frame, and the run ends at 90.
MoveAnimation::MoveAnimation(stage::NodePointer moveObj, stage::Point startPoint, stage::Point endPoint,
                             AtEnd atEnd, stage::Callback<void()> stopCallback)
    : moveObj_(std::move(moveObj)),
      start_(startPoint),
      step_{std::trunc((endPoint.x - startPoint.x) / totalFrames),
            std::trunc((endPoint.y - startPoint.y) / totalFrames)},
      atEnd_(atEnd),
      stopCallback_(std::move(stopCallback)) {}

void MoveAnimation::tick(double elapsed) {
    constexpr double framesPerMillisecond = 60 / 1000.0;
    // The tiny addition keeps a product just below a whole number from losing a frame.
    const int frame = int(std::min(elapsed * framesPerMillisecond + 1e-6, double(totalFrames)));
    moveObj_->setPosition(start_.x + step_.x * frame, start_.y + step_.y * frame);
    if (frame < totalFrames) return;
    const auto kept = weak_from_this().lock();  // the run may be all that holds it
    end();
    if (atEnd_ == AtEnd::remove) moveObj_->removeFromParent();
    stopCallback_();
}

}  // namespace talvek
