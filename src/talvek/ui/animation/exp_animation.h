#pragma once

#include <memory>

#include "talvek/ui/animation/value_run.h"

namespace talvek {

class ShareExp;
class ShareNumber;

// Fills an experience bar in two seconds, through as many level-ups as a battle gave, and counts the level up
// at each.
class ExpAnimation : public ValueRun {
  public:
    ExpAnimation(std::shared_ptr<ShareExp> bar, std::shared_ptr<ShareNumber> level);

    // Fractions of a full bar, and the level-ups between them.
    void start(double expCur, double expTarget, int level);
    void stop();  // shows how it ends, at once and without further callbacks
    void registerLevelUpCallback(stage::Callback<void()> callback) { levelUpCallback_ = std::move(callback); }

  private:
    void tick(double elapsed) override;

    const std::shared_ptr<ShareExp> bar_;
    const std::shared_ptr<ShareNumber> level_;
    double expCur_ = 0, expTarget_ = 0, distance_ = 0;
    int levelUps_ = 0, counted_ = 0, targetLevel_ = 0;
    stage::Callback<void()> levelUpCallback_;
};

}  // namespace talvek
