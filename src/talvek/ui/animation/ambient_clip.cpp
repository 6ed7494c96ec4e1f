/*
 * Moves all ambient clips on with one shared timer. A clip joins the AmbientBeat when it is added
 * to the stage, and each beat calls its moveOn until it has left. The beat stops its timer when no
 * clips remain or when 60 seconds have passed without a touch; a press on the stage or a joining
 * clip starts it again.
 */
#include "talvek/ui/animation/ambient_clip.h"

#include <memory>
#include <utility>
#include <vector>

#include "stage/clock.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double interval = 100, restsAfter = 60'000;  // milliseconds
// At 30 frames per second this would be 30 * 100 / 1000 = 3. A rate below 10 would give 0, and the
// clips would stand still.
constexpr int framesAStep = int(stage::Clip::framesPerSecond * interval / 1000);

// All ambient clips move at the same moments, so that many cost no more drawn frames than one.
class AmbientBeat : public stage::Listener {
  public:
    AmbientBeat() {
        stage::World::current().get<stage::Stage>().root().listen(stage::on::press, this,
                                                                  &AmbientBeat::touched);
    }

    void join(const std::shared_ptr<AmbientClip>& clip) {
        // It may have left and come back between two beats.
        std::erase_if(clips_, [&](const auto& other) { return other.lock() == clip; });
        clips_.push_back(clip);
        touched();
    }

  private:
    void touched() {
        lastTouch_ = now();
        // An id of 0 means that no timer runs; otherwise a touch only renews the time.
        if (!timer_)
            timer_ = GlobalTimer::instance().addCallback({this, &AmbientBeat::beat}, interval,
                                                         GlobalTimer::Repeat::loopFromLast);
    }

    void beat() {
        // Clips don't sign off when they leave the stage; they are dropped here at the next beat.
        std::erase_if(clips_, [](const auto& clip) {
            const auto node = clip.lock();
            return !node || !node->onStage();
        });
        // Resets the id along with the removal, or the next touch would take the timer for a
        // running one.
        if (clips_.empty() || now() - lastTouch_ > restsAfter)
            return GlobalTimer::instance().removeCallback(std::exchange(timer_, 0));
        // Walks a copy, so that a clip that joins during moveOn can't invalidate the loop.
        for (const auto& clip : std::vector(clips_)) {
            if (const auto node = clip.lock()) node->moveOn();
        }
    }

    static double now() { return stage::World::current().get<stage::Clock>().milliseconds(); }

    std::vector<std::weak_ptr<AmbientClip>> clips_;
    GlobalTimer::Id timer_ = 0;
    double lastTouch_ = 0;
};

}  // namespace

TALVEK_SYMBOL(AmbientClip)
TALVEK_SYMBOL(FloatingClip)

void AmbientClip::addedToStage() {
    Clip::addedToStage();
    stage::World::current().get<AmbientBeat>().join(
        std::static_pointer_cast<AmbientClip>(shared_from_this()));
}

void AmbientClip::moveOn() {
    const int next = frame() + framesAStep;
    // With 40 frames and a step of 3, frame 39 leads to 42 and so to 2, while 40 itself is still
    // shown. One subtraction is enough as long as a step is no longer than the clip.
    showFrame(next > frames() ? next - frames() : next);
}

}  // namespace talvek
