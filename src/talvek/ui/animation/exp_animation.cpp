/*
 * Measures the way in full bars and takes one off at each level-up, so that the rest is the bar's
 * fill.
 */
#include "talvek/ui/animation/exp_animation.h"

#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/share/shown_number.h"

namespace talvek {

ExpAnimation::ExpAnimation(std::shared_ptr<ShareExp> bar, std::shared_ptr<ShareNumber> level)
    : bar_(std::move(bar)), level_(std::move(level)) {}

void ExpAnimation::start(double expCur, double expTarget, int level) {
    expCur_ = expCur;
    expTarget_ = expTarget;
    levelUps_ = level;
    counted_ = 0;
    // From 0.8 to 0.3 with two level-ups it is 1.5 bars. After 1000 ms the value is 1.55, which
    // gives one level-up and a fill of 0.55.
    distance_ = level + expTarget - expCur;
    targetLevel_ = wholeNumber(*level_) + level;
    begin();
}

void ExpAnimation::stop() {
    end();
    bar_->setCurExp(expTarget_);
    level_->setNumber(targetLevel_);
}

void ExpAnimation::tick(double elapsed) {
    double value = expCur_ + distance_ * elapsed / duration - counted_;
    if (value >= expTarget_ && counted_ == levelUps_) {
        end();
        bar_->setCurExp(expTarget_);
        return;
    }
    // One level-up a frame: after a late frame the next ones catch up.
    const bool levelUp = value > 1 && counted_ < levelUps_;
    if (levelUp) {
        --value;
        ++counted_;
        level_->setNumber(wholeNumber(*level_) + 1);
    }
    bar_->setCurExp(value < 1 ? value : 1);
    // Comes last, so that the callback finds bar and number up to date.
    if (levelUp) levelUpCallback_();
}

}  // namespace talvek
