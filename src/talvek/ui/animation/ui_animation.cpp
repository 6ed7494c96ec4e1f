/*
 * Adds callbacks to clips that play once or by stretches. The end of a playback and a forced stop
 * both go through ended, so whoever waits for the callback hears of either.
 */
#include "talvek/ui/animation/ui_animation.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(UIAnimation)
TALVEK_SYMBOL(UIAutoAnimation)

UIAnimation::UIAnimation(std::string_view symbol) : Clip(symbol) {
    ignoreTaps();
    setStart(Start::whenAdded);
}

void UIAnimation::playUIAni() {
    play(WhenPlaying::goOn);
}

void UIAnimation::stopUIAni() {
    stop();
    ended();
}

void UIAnimation::stopEnd() {
    stopUIAni();
    showFrame(frames());
}

void UIAnimation::registerPlayCallback(int frame, Callback callback) {
    // Frees the frame of the former callback, so that only one is hooked at a time. A frame of 0
    // or less sets none.
    whenAtFrame(playCallbackFrame_, {});
    playCallbackFrame_ = frame;
    playCallback_ = std::move(callback);
    if (frame > 0) whenAtFrame(frame, {this, &UIAnimation::reached});
}

void UIAnimation::reached() {
    const auto callback = playCallback_;  // it may register another
    callback();
}

void UIAnimation::setWhenAdded(WhenAdded whenAdded) {
    setStart(whenAdded == WhenAdded::play ? Start::whenAdded : Start::whenTold);
}

void UIAnimation::ended() {
    const auto callback = stopCallback_;
    callback();
}

UIAutoAnimation::UIAutoAnimation(std::string_view symbol) : Clip(symbol), stopFrame_(frames()) {}

void UIAutoAnimation::playUIAni(int playFrame, int stopFrame) {
    // In a clip of 50 frames, −1 and 60 both become 50.
    stopFrame_ = stopFrame < 0 || stopFrame > frames() ? frames() : stopFrame;
    play(playFrame, stopFrame_);
}

void UIAutoAnimation::stopUIAni() {
    stop();
    ended();
}

void UIAutoAnimation::ended() {
    const auto callback = stopCallback_;
    // Tells the frame at which the stretch was meant to end, also when it was cut short.
    callback(stopFrame_);
}

}  // namespace talvek
