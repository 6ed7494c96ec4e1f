#pragma once

#include "talvek/ui/animation/value_run.h"

namespace stage {
class Box;
class Node;
}  // namespace stage

// What moves the bars of the last blood's morale page. A bar is the mask over its filling; it has to outlive
// its animation.
namespace talvek {

// Moves a bar from one fraction of its full width to another, in a third of a second.
class ExpLineAnimation : public ValueRun {
  public:
    explicit ExpLineAnimation(stage::Box& bar);

    void start(double expCur, double expTarget, int max);
    void stop();  // shows how it ends, at once

  private:
    void tick(double elapsed) override;

    stage::Box& bar_;
    const double barHeight_;
    double from_ = 0, to_ = 0;
};

// Grows a bar behind a light that sweeps along it. The bar stops at its target, the light runs on to the far
// end.
class LastBMoraleUpExpLineAnimation : public ValueRun {
  public:
    LastBMoraleUpExpLineAnimation(stage::Box& bar, stage::Node& sweep);

    void registerStopCallback(stage::Callback<void()> callback) { stopCallback_ = std::move(callback); }
    void start(int expCurWidth, int expTargetWidth);
    void clear();  // empties the bar and parks the light, without the callback

  private:
    void tick(double elapsed) override;

    stage::Box& bar_;
    stage::Node& sweep_;
    const double barHeight_;
    int from_ = 0, to_ = 0;
    stage::Callback<void()> stopCallback_;
};

}  // namespace talvek
