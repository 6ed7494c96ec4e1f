#pragma once

#include "talvek/core/display/animation/manual_animation.h"

namespace talvek {

// A panel flies out in a straight line: faster and faster until half-way, then braking, and at last it snaps
// to its end point. New players see it when they choose a kingdom.
class FlyoutAnimation : public ManualAnimation {
  public:
    enum Orientation : int32_t {
        ORIENTATION_NORTH = 1,
        ORIENTATION_SOUTH = 2,
        ORIENTATION_WEST = 3,
        ORIENTATION_EAST = 4,
    };

    // The speed is in pixels a second.
    FlyoutAnimation(const stage::NodePointer& content, Orientation orientation, int32_t speedInit,
                    int32_t distanceMax, const ManualAnimationSettings& settings = {});

    // Puts the content at its end point, also when it isn't flying.
    void stop() override;

  protected:
    void step(ManualAnimationEvent& event) override;

  private:
    bool isUpright() const { return orientation_ <= ORIENTATION_SOUTH; }
    int32_t direction() const;
    int32_t coordinate(const stage::Node& content) const;
    void place(stage::Node& content, int32_t coordinate) const;

    const Orientation orientation_;
    const int32_t speedInit_, distanceMax_;
    int32_t speed_;
    int32_t start_ = 0;  // where it flies from, on its own axis
};

}  // namespace talvek
