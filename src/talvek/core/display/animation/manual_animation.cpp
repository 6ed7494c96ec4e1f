/*
 * Calls a step from the global timer for as long as the animation plays. start() and resume()
 * enter through run(), while pause() and stop() leave through halt(). The counter survives a pause
 * but not a stop.
 */
#include "talvek/core/display/animation/manual_animation.h"

#include <algorithm>

#include "talvek/core/util/utility.h"

namespace talvek {

// Without a step it gets no content either, so start() refuses to run.
ManualAnimation::ManualAnimation(const stage::NodePointer& content, Step step,
                                 const ManualAnimationSettings& settings)
    : ManualAnimation(step ? content : nullptr, settings) {
    cb_ = std::move(step);
}

ManualAnimation::ManualAnimation(const stage::NodePointer& content, const ManualAnimationSettings& settings,
                                 std::unique_ptr<ManualAnimationEvent> event)
    : AnimationBase(settings.isSilent),
      content_(content),
      frameInterval_(std::max(settings.frameInterval, 1)),
      event_(std::move(event)) {
    event_->aniName = settings.name;
}

void ManualAnimation::start() {
    if (isPlaying() || !content())
        Utility::debug(*this, isPlaying() ? "It plays already." : "It has nothing to play on.");
    else
        run(EFFECT_EVENT_STARTED);
}

void ManualAnimation::resume() {
    if (isPlaying())
        Utility::debug(*this, "It plays already.");
    else
        run(EFFECT_EVENT_RESUMED);
}

void ManualAnimation::pause() {
    if (!isPlaying()) {
        Utility::debug(*this, "It can't pause, because it doesn't play.");
        return;
    }
    const auto held = hold();
    halt();
    notify(EFFECT_EVENT_PAUSED);
}

void ManualAnimation::stop() {
    if (!isPlaying()) {
        Utility::debug(*this, "It can't stop, because it doesn't play.");
        return;
    }
    const auto held = hold();
    halt();
    // Reset before the receiver hears of the stop, so that it may call start() at once and count
    // from 0.
    event_->counter = 0;
    notify(EFFECT_EVENT_STOPED);
}

void ManualAnimation::destroy() {
    const auto held = hold();
    stop();
    content_.reset();
}

void ManualAnimation::run(const char* eventId) {
    auto& timer = GlobalTimer::instance();
    // The interval is in milliseconds: 2 frames at 25 frames a second give 80.
    timer_ =
        timer.addCallback({this, &ManualAnimation::tick}, int(frameInterval_ * 1000 / timer.frameRate()));
    if (!isPlaying()) return;
    setPlaying(true);
    notify(eventId);
}

void ManualAnimation::halt() {
    GlobalTimer::instance().removeCallback(timer_);
    timer_ = 0;
    // Comes last, because it may release the final pointer to the animation. Callers that go on
    // afterwards hold one themselves.
    setPlaying(false);
}

void ManualAnimation::tick() {
    const auto held = hold();
    // Held for the whole step, since the event carries only a plain pointer to the content.
    const auto content = this->content();
    if (!content) {
        stop();
        return;
    }
    if (!isSilent()) ++event_->counter;
    event_->aniContent = content.get();
    step(*event_);
}

void ManualAnimation::notify(const char* eventId) {
    const auto content = this->content();
    // Null when tick() stops because the content is gone, so receivers have to expect that.
    event_->aniContent = content.get();
    AnimationBase::notify(*event_, eventId);
}

}  // namespace talvek
