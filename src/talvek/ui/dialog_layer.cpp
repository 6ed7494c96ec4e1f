#include "talvek/ui/dialog_layer.h"

#include <utility>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/common_bg.h"

namespace talvek {
namespace {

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
}

void DialogLayer::showCommonAni(stage::Node& panel, Shown shown) {
    drop(showAni_);
    showAni_ = put(panel, "MoveCommonShowAni");
    showAni_->registerStopCallback({this, &DialogLayer::onShown});
    shown_ = std::move(shown);
    if (!hideAni_) return play(showAni_);
    if (commonBg_->parent() == this) commonBg_->showAtOnce();
}

void DialogLayer::onShown() {
    showAni_ = nullptr;
    std::exchange(shown_, {})();
}

bool DialogLayer::hideCommonAni(stage::Node& panel) {
    if (showAni_) return false;
    drop(hideAni_);
    hideAni_ = put(panel, "MoveCommonHideAni");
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
        removeChildren();
    }
}

}  // namespace talvek
