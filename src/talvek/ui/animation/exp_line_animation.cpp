/*
 * Two drivers set a bar's width from the time that has passed and keep the height it had when they
 * were made. One interpolates over a fixed time; the other moves a position at a fixed speed, from
 * which both bar and light follow.
 */
#include "talvek/ui/animation/exp_line_animation.h"

#include <algorithm>
#include <cmath>

#include "stage/image.h"

namespace talvek {

namespace {

constexpr double lineFrameTime = 1000.0 / 60;
constexpr int lineRunFrames = 20;
constexpr int sweepPointsPerFrame = 20, sweepLag = 153, sweepParked = -175, sweepEnd = 568;

}  // namespace

ExpLineAnimation::ExpLineAnimation(stage::Box& bar) : bar_(bar), barHeight_(bar.height()) {}

void ExpLineAnimation::start(double expCur, double expTarget, int max) {
    from_ = expCur * max;
    to_ = expTarget * max;
    begin();
}

void ExpLineAnimation::stop() {
    end();
    bar_.setSize(int(to_), barHeight_);
}

void ExpLineAnimation::tick(double elapsed) {
    const double done = elapsed / (lineRunFrames * lineFrameTime);
    if (done >= 1 || from_ == to_) return stop();
    bar_.setSize(int(std::lerp(from_, to_, done)), barHeight_);
}

LastBMoraleUpExpLineAnimation::LastBMoraleUpExpLineAnimation(stage::Box& bar, stage::Node& sweep)
    : bar_(bar), sweep_(sweep), barHeight_(bar.height()) {}

void LastBMoraleUpExpLineAnimation::start(int expCurWidth, int expTargetWidth) {
    from_ = expCurWidth;
    to_ = expTargetWidth;
    begin();
}

void LastBMoraleUpExpLineAnimation::clear() {
    end();
    bar_.setSize(0, barHeight_);
    sweep_.setX(sweepParked);
}

void LastBMoraleUpExpLineAnimation::tick(double elapsed) {
    // From 100, after ten frames' time, the position is 300. The light then stands at 147, and the
    // bar is 300 wide, or as wide as its target if that is less.
    const int position =
        int(std::min<double>(from_ + sweepPointsPerFrame * elapsed / lineFrameTime, sweepEnd));
    bar_.setSize(std::min(position, to_), barHeight_);
    if (position < sweepEnd) return sweep_.setX(position - sweepLag);
    end();
    sweep_.setX(sweepEnd);
    stopCallback_();
}

}  // namespace talvek
