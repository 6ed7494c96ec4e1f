#include "talvek/ui/animation/value_run.h"

#include "stage/clock.h"
#include "stage/world.h"

namespace talvek {

void ValueRun::begin() {
    end();
    started_ = stage::World::current().get<stage::Clock>().milliseconds();
    timer_ = GlobalTimer::instance().addCallback({this, &ValueRun::onFrame});
}

void ValueRun::end() {
    if (timer_) GlobalTimer::instance().removeCallback(timer_);
    timer_ = 0;
}

void ValueRun::onFrame() {
    tick(stage::World::current().get<stage::Clock>().milliseconds() - started_);
}

}  // namespace talvek
