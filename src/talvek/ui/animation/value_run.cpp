/*
 * Hands tick the time since begin, at each call of the timer, until end.
 */
#include "talvek/ui/animation/value_run.h"

#include "stage/clock.h"
#include "stage/world.h"

namespace talvek {

void ValueRun::begin(std::shared_ptr<const void> kept) {
    end();
    started_ = stage::World::current().get<stage::Clock>().milliseconds();
    // The callback holds what is kept, so it is let go when the timer drops the callback.
    timer_ = GlobalTimer::instance().addCallback({this, "frame", [this, kept] { onFrame(); }});
}

void ValueRun::end() {
    if (timer_) GlobalTimer::instance().removeCallback(timer_);
    timer_ = 0;
}

void ValueRun::onFrame() {
    tick(stage::World::current().get<stage::Clock>().milliseconds() - started_);
}

}  // namespace talvek
