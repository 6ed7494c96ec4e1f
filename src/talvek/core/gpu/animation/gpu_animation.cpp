/*
 * Moves a content node through the poses of a motion. start() records once how the content stood
 * and shows the first pose; after that step() asks the cursor for a change and adds it to the
 * node, and when the cursor has no more, end() loops or stops. show() and step() build on
 * initial_, so measure() must have run before them. Changes of the content, its base place and its
 * direction are refused while it plays.
 */
#include "talvek/core/gpu/animation/gpu_animation.h"

#include <algorithm>

#include "talvek/core/util/utility.h"

namespace talvek {

GpuAnimation::GpuAnimation(MotionPointer xml, const stage::NodePointer& content,
                           const GpuAnimationSettings& settings)
    : ManualAnimation(content, {.name = settings.name, .isSilent = settings.isSilent},
                      std::make_unique<GpuAnimationEvent>(*this)),
      motion_(std::move(xml)),
      settings_(settings) {}

void GpuAnimation::start() {
    const auto content = this->content();
    if (!content || !motion_) {
        Utility::debug(*this, "It has no motion or nothing to play on.");
        return;
    }
    // A loop may be started while it plays, since end() restarts it this way; the base class is
    // then not started a second time.
    if (!settings_.bLoop && refuseWhilePlaying()) return;
    // Measured once per content: at a later start it may stand where the last run left it, and
    // that must not become the new base.
    if (!initial_) measure(*content);
    accumulated_ = {};
    const auto [pose, blend] = cursor_.start(motion_);
    show(*content, pose);
    content->setBlend(blend);
    if (!isPlaying()) ManualAnimation::start();
}

void GpuAnimation::stop() {
    const auto held = hold();
    ManualAnimation::stop();
    if (settings_.autoRewind) rewind();
    leave();
}

void GpuAnimation::destroy() {
    const auto held = hold();
    ManualAnimation::destroy();
    motion_ = nullptr;
}

// Unused in this edition.
void GpuAnimation::dispose() {
    if (refuseWhilePlaying()) return;
    const auto held = hold();
    // Kept here because setAniContent(nullptr) lets go of the content before it is taken off its
    // parent.
    const auto content = this->content();
    setAniContent(nullptr);
    if (content) content->removeFromParent();
    clearAllCallback();
}

// Does nothing until a first start has recorded a state. The pivot that measure() set stays as it
// is.
void GpuAnimation::rewind() {
    const auto content = this->content();
    if (!content || !initial_) return;
    content->setPosition(initial_->x, initial_->y);
    content->setScale(initial_->scaleX, initial_->scaleY);
    content->setRotation(initial_->rotation);
    content->setAlpha(initial_->alpha);
    content->setBlend(initial_->blend);
}

void GpuAnimation::setAniContent(const stage::NodePointer& content) {
    if (refuseWhilePlaying()) return;
    // Other content must be measured anew at its first start; the same content keeps its recorded
    // state.
    if (content != this->content()) initial_.reset();
    setContent(content);
}

void GpuAnimation::setIsUpsideDown(bool isUpsideDown) {
    if (!refuseWhilePlaying()) isUpsideDown_ = isUpsideDown;
}

// Unused in this edition.
void GpuAnimation::updateContentX(double x) {
    if (initial_ && !refuseWhilePlaying()) initial_->x = x;
}

// Unused in this edition.
void GpuAnimation::updateContentY(double y) {
    if (initial_ && !refuseWhilePlaying()) initial_->y = y;
}

bool GpuAnimation::refuseWhilePlaying() const {
    if (isPlaying()) Utility::debug(*this, "Not while it plays.");
    return isPlaying();
}

void GpuAnimation::measure(stage::Node& content) {
    initial_ = Initial{content.x(),        content.y(),     content.scaleX(), content.scaleY(),
                       content.rotation(), content.alpha(), content.blend()};
    tweenFrames_ = motion_->tweenFrames();
    const stage::Rect bounds = content.localBounds();
    // The motion's point is a fraction of the bounds: with x at -10, a width of 100 and a point of
    // 0.5, the pivot lies at 40.
    content.setPivot(bounds.x + bounds.width * motion_->source.point.x,
                     bounds.y + bounds.height * motion_->source.point.y);
}

void GpuAnimation::show(stage::Node& content, const Pose& pose) const {
    const Motion::Source& source = motion_->source;
    const double way = isUpsideDown_ ? -1 : 1;
    // From 100, with a source of 10, a pose of 5 and a scale of 2, x becomes 130, or 70 upside
    // down. accumulated_ brings back the additional way gone so far, which a jump would otherwise
    // lose.
    content.setPosition(initial_->x + (source.x + pose.x) * settings_.txScale * way + accumulated_.x,
                        initial_->y + (source.y + pose.y) * settings_.tyScale * way + accumulated_.y);
    content.setScale(initial_->scaleX * source.scaleX * pose.scaleX,
                     initial_->scaleY * source.scaleY * pose.scaleY);
    content.setRotation(initial_->rotation + source.rotation + pose.rotation + (isUpsideDown_ ? 180 : 0));
    content.setAlpha(std::clamp(pose.alpha, 0.0, 1.0));
}

// Between key poses the content is moved on from where it is, so that two motions can share it: a card may be
// hit while it strikes.
void GpuAnimation::step(ManualAnimationEvent& event) {
    const auto step = cursor_.step();
    if (!step) {
        end();
        return;
    }
    stage::Node& content = *event.aniContent;
    // The jump comes first, as the change below is added to the pose it shows.
    if (step->jump) show(content, *step->jump);
    if (step->keyReached) {
        content.setBlend(step->blend.value_or(step->isFirst ? stage::Blend::automatic : initial_->blend));
    }

    const Pose& by = step->change;
    const double way = isUpsideDown_ ? -1 : 1;
    stage::Point move{by.x * settings_.txScale * way, by.y * settings_.tyScale * way};
    // An additional way of 30 over 10 tween frames adds 3 per tweened step. The check for 0 keeps
    // a motion without such frames from dividing by zero.
    if (step->tweened && tweenFrames_ != 0) {
        const stage::Point share{additional_.x / tweenFrames_, additional_.y / tweenFrames_};
        move = move + share;
        accumulated_ = accumulated_ + share;
    }
    content.setPosition(content.x() + move.x, content.y() + move.y);
    content.setScale(content.scaleX() + initial_->scaleX * motion_->source.scaleX * by.scaleX,
                     content.scaleY() + initial_->scaleY * motion_->source.scaleY * by.scaleY);
    // The half turn of an upside-down motion is missing here on purpose: show() has already put it
    // into the rotation.
    content.setRotation(content.rotation() + by.rotation);
    content.setAlpha(std::clamp(content.alpha() + initial_->alpha * by.alpha, 0.0, 1.0));
}

void GpuAnimation::end() {
    if (settings_.autoRewind) rewind();
    // A loop goes round without leave(), so the content keeps its parent and the receivers stay.
    if (settings_.bLoop && motion_) {
        start();
        return;
    }
    ManualAnimation::stop();
    leave();
}

void GpuAnimation::leave() {
    const auto content = this->content();
    if (!content) return;
    if (settings_.autoRemove) content->removeFromParent();
    if (settings_.clearCbOnRemove) clearAllCallback();
}

}  // namespace talvek
