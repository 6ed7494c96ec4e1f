#pragma once

#include "talvek/core/gpu/animation/gpu_animation.h"
#include "talvek/core/gpu/image_wrapper.h"

namespace talvek {

// One picture with one motion: a layer of a skill effect, a band of the combined skill's cut-in. It plays
// whenever it reaches the stage, and is hidden once its motion is over.
class GpuSingleLayerEffect : public ImageWrapper {
  public:
    enum class Repeat { once, loop };

    // The picture by its full name. The scales apply to its size and to the distances of its motion.
    GpuSingleLayerEffect(MotionPointer motion, const std::string& picture, double scaleX, double scaleY,
                         Repeat repeat = Repeat::once);

    // Told in the frame after the motion has come to its end, unless the layer has left the stage.
    stage::Callback<void()> cbFinished;
    // Turns the motion by half a turn around its place. Counts from the next start.
    bool isUpsideDown = false;

  protected:
    void addedToStage() override;
    void removedFromStage() override;

  private:
    void onStopped();

    const MotionPointer motion_;
    const GpuAnimationSettings settings_;
    std::shared_ptr<GpuAnimation> animation_;
    GlobalTimer::Id report_ = 0;
};

}  // namespace talvek
