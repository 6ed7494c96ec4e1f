#pragma once

#include "stage/node.h"
#include "talvek/ui/animation/value_run.h"

namespace talvek {

// Moves something in a straight line in a sixth of a second and then, if it should, takes it off the screen.
// It moves in whole units a frame, so it may stop a little short of its end. One that was made with
// `stage::make` needs no holder once it is started.
class MoveAnimation : public ValueRun, public std::enable_shared_from_this<MoveAnimation> {
  public:
    enum class AtEnd { remove, stay };

    MoveAnimation(stage::NodePointer moveObj, stage::Point startPoint, stage::Point endPoint,
                  AtEnd atEnd = AtEnd::remove, stage::Callback<void()> stopCallback = {});

    void start() { begin(weak_from_this().lock()); }
    void stop() { end(); }  // it stays where it is, and nobody is called

  private:
    static constexpr int totalFrames = 10;

    void tick(double elapsed) override;

    const stage::NodePointer moveObj_;
    const stage::Point start_, step_;
    const AtEnd atEnd_;
    const stage::Callback<void()> stopCallback_;
};

}  // namespace talvek
