#pragma once

#include "talvek/battle/scene/battle_art.h"
#include "talvek/battle/scene/steps.h"

namespace talvek {

// A stack of layers with one motion each, which all start when the stack reaches the stage: a wave's banner,
// the victory. The layers stay as their motions leave them.
class MotionShow : public stage::Node {
  public:
    // Told in the frame after the last motion has ended.
    stage::Callback<void()> cbFinished;

  protected:
    // `way` scales the distances of the motions, across and down.
    MotionShow(std::string name, MotionFolder folder, stage::Point way);

    // Layers are added from the bottom up.
    void addLayer(stage::NodePointer layer, const std::string& motionFile);
    virtual void onFinished() { cbFinished(); }
    void addedToStage() override;

  private:
    struct Layer {
        stage::NodePointer node;
        MotionPointer motion;
    };

    void onAniStopped();

    const MotionFolder folder_;
    const stage::Point way_;
    std::vector<Layer> layers_;
    size_t playing_ = 0;
    Steps steps_;
};

}  // namespace talvek
