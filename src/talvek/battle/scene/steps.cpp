/*
 * Puts steps off through the global timer; waiting for a condition is a one-shot timer that is set
 * anew each time the condition turns out false.
 */
#include "talvek/battle/scene/steps.h"

#include "talvek/core/system/global_timer.h"

namespace talvek {

void Steps::after(double milliseconds, Step step) {
    GlobalTimer::instance().addCallback(callback(std::move(step)), milliseconds, GlobalTimer::Repeat::once);
}

void Steps::when(std::function<bool()> condition, Step step) {
    after(0, [this, condition = std::move(condition), step = std::move(step)] {
        if (condition()) {
            step();
        } else {
            when(condition, step);
        }
    });
}

}  // namespace talvek
