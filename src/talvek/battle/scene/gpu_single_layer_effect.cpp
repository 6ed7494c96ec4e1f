/*
 * Plays one motion on one picture whenever the layer reaches the stage. `addedToStage` shows the
 * picture and starts a new animation; when that stops, `onStopped` hides the picture and asks the
 * timer for a single call of `cbFinished`. Leaving the stage stops an animation still playing and
 * withdraws a waiting report.
 */
#include "talvek/battle/scene/gpu_single_layer_effect.h"

#include "talvek/battle/scene/battle_art.h"

namespace talvek {

GpuSingleLayerEffect::GpuSingleLayerEffect(MotionPointer motion, const std::string& picture, double scaleX,
                                           double scaleY, Repeat repeat)
    : ImageWrapper(BattleArt::keep(picture)),
      motion_(motion ? std::move(motion) : std::make_shared<Motion>()),
      settings_{.autoRemove = false, .bLoop = repeat == Repeat::loop, .txScale = scaleX, .tyScale = scaleY} {
    setScale(scaleX, scaleY);
}

void GpuSingleLayerEffect::addedToStage() {
    setVisible(true);
    animation_ = std::make_shared<GpuAnimation>(motion_, shared_from_this(), settings_);
    animation_->setIsUpsideDown(isUpsideDown);
    animation_->addCallback(AnimationBase::EFFECT_EVENT_STOPED, {this, &GpuSingleLayerEffect::onStopped});
    animation_->start();
}

void GpuSingleLayerEffect::removedFromStage() {
    // The report is withdrawn last, so that one asked for while the animation stops is dropped
    // too.
    if (animation_ && animation_->isPlaying()) animation_->stop();
    GlobalTimer::instance().removeCallback(std::exchange(report_, 0));
}

void GpuSingleLayerEffect::onStopped() {
    setVisible(false);
    if (cbFinished) report_ = GlobalTimer::instance().addCallback(cbFinished, 0, GlobalTimer::Repeat::once);
}

}  // namespace talvek
