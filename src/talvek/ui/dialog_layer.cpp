/*
 * Moves panels in and out over a shared ground. showCommonAni and hideCommonAni wrap the panel in
 * a clip, play puts ground and clip into the layer, and the clip's stop callback leads to onShown
 * or onHidden. showAni_ and hideAni_ carry the state between these steps: when both are set, the
 * new dialog waits until onHidden plays it.
 */
#include "talvek/ui/dialog_layer.h"

#include <utility>

#include "stage/awaited_pictures.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/common_bg.h"

namespace talvek {
namespace {

// The callback is removed first, so that stopping a discarded clip can't run onShown or onHidden.
void drop(std::shared_ptr<UIAnimation>& clip) {
    if (!clip) return;
    clip->registerStopCallback({});
    clip->stop();
    clip = nullptr;
}

}  // namespace

void DialogLayer::setSize(double width, double height) {
    width_ = width;
    height_ = height;
    if (commonBg_) commonBg_->setSize(width, height);
}

DialogLayer::AnimationPointer DialogLayer::put(stage::Node& panel, std::string_view name) {
    auto clip = stage::World::current().get<stage::Symbols>().create<UIAnimation>(name);
    clip->setWhenAdded(UIAnimation::WhenAdded::wait);
    clip->setTakesTaps(true);
    clip->setChildrenTakeTaps(true);
    clip->child("mc").addChild(panel.shared_from_this());
    return clip;
}

void DialogLayer::play(const AnimationPointer& clip) {
    // Has to be read before removeChildren takes the ground out. A ground already on show stays as
    // it is instead of fading in again.
    const bool groundIsSeen = commonBg_ && commonBg_->parent() == this;
    removeChildren();
    if (!commonBg_) {
        commonBg_ = stage::make<CommonBg>();
        commonBg_->setSize(width_, height_);
    }
    addChild(commonBg_);
    addChild(clip);
    if (clip == hideAni_) {
        commonBg_->fadeOut();
    } else if (groundIsSeen) {
        commonBg_->showAtOnce();
    } else {
        commonBg_->fadeIn();
    }
    clip->playUIAni();
    stage::World::current().get<stage::AwaitedPictures>().await();
    tell();
}

void DialogLayer::showCommonAni(stage::Node& panel) {
    if (owner_ && owner_ != &panel) return;
    drop(showAni_);
    showAni_ = put(panel, "MoveCommonShowAni");
    showAni_->registerStopCallback({this, &DialogLayer::onShown});
    answered_ = nullptr;
    if (!hideAni_) return play(showAni_);
    // play has set the ground fading out for the dialog that goes; the waiting one needs it, so it
    // comes back at once. A set hideAni_ means that play has run, so commonBg_ exists.
    if (commonBg_->parent() == this) commonBg_->showAtOnce();
}

void DialogLayer::onShown() {
    showAni_ = nullptr;
    tell();
    if (answered_) hideCommonAni(*answered_);
}

bool DialogLayer::answer(stage::Node& panel, const Answer& answer) {
    if (answered_) return false;
    // Set before the answer runs, because showCommonAni, showAlone and clear reset it. If it is
    // still set afterwards, nothing has replaced the panel and it may be closed, also after an
    // exception.
    answered_ = panel.shared_from_this();
    try {
        answer();
    } catch (...) {
        closeAnswered();
        throw;
    }
    closeAnswered();
    return answered_ != nullptr;
}

void DialogLayer::closeAnswered() {
    if (answered_ && !showAni_ && !hideAni_) hideCommonAni(*answered_);
}

bool DialogLayer::hideCommonAni(stage::Node& panel) {
    if (showAni_ || (owner_ && owner_ != &panel)) return false;
    drop(hideAni_);
    hideAni_ = put(panel, "MoveCommonHideAni");
    hideAni_->setChildrenTakeTaps(false);
    hideAni_->registerStopCallback({this, &DialogLayer::onHidden});
    play(hideAni_);
    return true;
}

void DialogLayer::onHidden() {
    // A quick answer may have put its result or notice here while the dialog was going.
    const bool isStillShown = std::exchange(hideAni_, nullptr)->parent() == this;
    if (showAni_) {
        play(showAni_);
    } else if (isStillShown) {
        answered_ = nullptr;
        removeChildren();
    }
    tell();
}

bool DialogLayer::hasDialog() const {
    return showAni_ || (commonBg_ && commonBg_->parent() == this);
}

void DialogLayer::showAlone(const stage::NodePointer& panel) {
    if (owner_) return;
    answered_ = nullptr;
    removeChildren();
    addChild(panel);
    stage::World::current().get<stage::AwaitedPictures>().await();
    tell();
}

void DialogLayer::clear() {
    owner_ = nullptr;
    drop(showAni_);
    drop(hideAni_);
    answered_ = nullptr;
    removeChildren();
    tell();
}

}  // namespace talvek
