/*
 * Runs timed callbacks from the frame event of the stage's root. addCallback appends entries with
 * rising ids, removal only marks them, and tick runs those that are due before it erases the
 * marked ones. initialize has to come first, since the stage supplies both the frames and their
 * rate.
 */
#include "talvek/core/system/global_timer.h"

#include <algorithm>

#include "stage/class_name.h"
#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/core_constant.h"
#include "talvek/core/util/utility.h"

namespace talvek {

GlobalTimer& GlobalTimer::instance() {
    return stage::World::current().get<GlobalTimer>();
}

void GlobalTimer::initialize(stage::Stage& stage) {
    stage_ = &stage;
    stage.root().listen(stage::on::frame, this, &GlobalTimer::tick);
}

double GlobalTimer::frameRate() const {
    return stage_ ? stage_->frameRate() : -1;
}

GlobalTimer::Id GlobalTimer::addCallback(Callback callback, double interval, Repeat repeat) {
    if (!stage_ || !callback) {
        Utility::debug(
            *this, stage_ ? "parameter 'fn' is null." : "pls initialize the global timer before USING it.");
        return 0;
    }
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // At 60 frames a second the least interval is about 16.7 ms, which the default of -1 turns
    // into as well.
    entries_.push_back({++lastId_, std::move(callback), std::max(interval, 1000 / frameRate()), now, repeat});
    return lastId_;
}

void GlobalTimer::removeCallback(Id id) {
    // The binary search relies on rising ids: entries are appended in that order, and erasing
    // keeps it.
    const auto found = std::lower_bound(entries_.begin(), entries_.end(), id,
                                        [](const Entry& entry, Id wanted) { return entry.id < wanted; });
    // Only marked, because this may be called from a callback while tick goes through the entries
    // by index.
    if (found != entries_.end() && found->id == id) found->removed = true;
}

void GlobalTimer::removeAllCallback(const Callback& callback) {
    for (Entry& entry : entries_) entry.removed = entry.removed || entry.callback.sameAs(callback);
}

void GlobalTimer::tick() {
    if (std::exchange(ticking_, true)) return;  // a callback has asked for a frame
    const std::size_t count = entries_.size();  // those added now start their interval now
    for (std::size_t index = 0; index < count; ++index) run(index);
    std::erase_if(entries_, [](const Entry& entry) { return entry.removed; });
    ticking_ = false;
}

void GlobalTimer::run(std::size_t index) {
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // Frames are no whole numbers of milliseconds: without the tolerance their rounding would cost some a
    // run.
    const double waited = now - entries_[index].lastInvokeTime + 1e-3;
    if (entries_[index].removed || waited < entries_[index].interval) return;

    const Callback callback = entries_[index].callback;  // entries may move while it runs
    const stage::Listener* owner = callback.owner();
    // Without an owner the receiver is gone: nothing is called, and the entry is removed below.
    const bool done = owner && stage::World::current().get<stage::Errors>().guard(
                                   stage::className(typeid(*owner)), callback);

    Entry& entry = entries_[index];
    // In development mode a failing callback is dropped, so its error doesn't come back with each
    // run. Otherwise a repeating one stays.
    const bool failedForGood = !done && CoreConstant::run().DEVELOPMENT_MODE;
    entry.removed = entry.removed || entry.repeat == Repeat::once || !entry.callback || failedForGood;
    // With an interval of 100, a last run at 0 and now at 250, loop moves to 100 and is due again
    // in the next frame, while loopFromLast moves to 250 and waits until 350.
    entry.lastInvokeTime = entry.repeat == Repeat::loop ? entry.lastInvokeTime + entry.interval : now;
    // An animation would run too fast for as long as the device has slept.
    if (entry.interval < 1000) entry.lastInvokeTime = std::max(entry.lastInvokeTime, now - 1000);
}

}  // namespace talvek
