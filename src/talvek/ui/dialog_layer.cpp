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
    tell();
}

void DialogLayer::showCommonAni(stage::Node& panel, Shown shown) {
    if (owner_ && owner_ != &panel) return;
    drop(showAni_);
    showAni_ = put(panel, "MoveCommonShowAni");
    showAni_->registerStopCallback({this, &DialogLayer::onShown});
    shown_ = std::move(shown);
    if (!hideAni_) return play(showAni_);
    if (commonBg_->parent() == this) commonBg_->showAtOnce();
}

void DialogLayer::onShown() {
    showAni_ = nullptr;
    tell();
    std::exchange(shown_, {})();
}

bool DialogLayer::hideCommonAni(stage::Node& panel) {
    if (showAni_ || (owner_ && owner_ != &panel)) return false;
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
    tell();
}

bool DialogLayer::hasDialog() const {
    return showAni_ || (commonBg_ && commonBg_->parent() == this);
}

void DialogLayer::showAlone(const stage::NodePointer& panel) {
    if (owner_) return;
    removeChildren();
    addChild(panel);
    tell();
}

void DialogLayer::clear() {
    owner_ = nullptr;
    drop(showAni_);
    drop(hideAni_);
    shown_ = {};
    removeChildren();
    tell();
}

}  // namespace talvek
