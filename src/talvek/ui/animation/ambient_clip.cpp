#include "talvek/ui/animation/ambient_clip.h"

#include <utility>

#include "stage/clock.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double interval = 100, restsAfter = 60'000;  // milliseconds
constexpr int framesAStep = int(stage::Clip::framesPerSecond * interval / 1000);

}  // namespace

TALVEK_SYMBOL(AmbientClip)

AmbientClip::AmbientClip(std::string_view symbol) : Clip(symbol) {
    stage::World::current().get<stage::Stage>().root().listen(stage::on::press, this, &AmbientClip::touched);
}

void AmbientClip::addedToStage() {
    Clip::addedToStage();
    touched();
}

void AmbientClip::removedFromStage() {
    Clip::removedFromStage();
    GlobalTimer::instance().removeCallback(std::exchange(timer_, 0));
}

void AmbientClip::touched() {
    lastTouch_ = stage::World::current().get<stage::Clock>().milliseconds();
    if (!timer_ && onStage())
        timer_ = GlobalTimer::instance().addCallback({this, &AmbientClip::step}, interval,
                                                     GlobalTimer::Repeat::loopFromLast);
}

void AmbientClip::step() {
    if (stage::World::current().get<stage::Clock>().milliseconds() - lastTouch_ > restsAfter)
        return GlobalTimer::instance().removeCallback(std::exchange(timer_, 0));
    const int next = frame() + framesAStep;
    showFrame(next > frames() ? next - frames() : next);
}

}  // namespace talvek
