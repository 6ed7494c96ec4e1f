/*
 * Moves a node through a motion by applying the cursor's steps to it on a timer. The first start
 * places the node and records its home; play shows the opening pose, and each tick updates pose_,
 * from which show derives scale, rotation, opacity and position anew. A timer_ of 0 means that it
 * rests. Pausing leaves the cursor and pose_ untouched, so resume goes on from the same frame.
 */
#include "talvek/core/display/animation/xml_animation.h"

#include <algorithm>

#include "talvek/core/util/utility.h"

namespace talvek {

XmlAnimation::XmlAnimation(MotionPointer xml, const stage::NodePointer& content,
                           XmlAnimationSettings settings)
    : AnimationBase(settings.isSilent),
      motion_(std::move(xml)),
      content_(content),
      settings_(std::move(settings)) {
    event_.aniName = settings_.name;
}

void XmlAnimation::start() {
    const auto content = content_.lock();
    if (!motion_ || !content || isPlaying()) {
        Utility::debug(*this, isPlaying() ? "It plays already." : "It has no motion or nothing to play on.");
        return;
    }
    // The home outlives a stop, so a second start doesn't apply the source's offset and scale
    // again.
    if (!home_) prepare(*content);
    play(*content);
}

void XmlAnimation::pause() {
    if (isPlaying())
        halt();
    else
        Utility::debug(*this, "It can't pause, because it doesn't play.");
}

void XmlAnimation::resume() {
    if (home_ && !isPlaying())
        run();
    else
        Utility::debug(*this, isPlaying() ? "It plays already." : "Start it first.");
}

void XmlAnimation::stop() {
    if (!home_) {
        Utility::debug(*this, "It can't stop, because it never started.");
        return;
    }
    const auto held = hold();
    // Halted before the notice, so that receivers find it no longer playing; the content leaves
    // its parent only after they have heard.
    halt();
    notify(EFFECT_EVENT_STOPED);
    if (settings_.autoRemove) removeContent();
}

void XmlAnimation::destroy() {
    const auto held = hold();
    stop();
    // Needed even after stop, which removes nothing if the animation never started or autoRemove
    // is off.
    removeContent();
    content_.reset();
    motion_ = nullptr;
    home_.reset();
}

void XmlAnimation::prepare(stage::Node& content) {
    const Motion::Source& source = motion_->source;
    // The point is given in fractions: bounds of 100 by 50 at 0 with a point of 0.5, 0.5 give 50,
    // 25.
    const stage::Point point{source.bounds.x + source.bounds.width * source.point.x,
                             source.bounds.y + source.bounds.height * source.point.y};
    const stage::Point place{content.x() + source.x - point.x * source.scaleX,
                             content.y() + source.y - point.y * source.scaleY};
    const stage::Point centre{source.x, source.y};
    content.setPosition(place.x, place.y);
    if (source.rotation != 0) {
        const stage::Point turned = centre + stage::Matrix::turned(source.rotation)(place - centre);
        content.setPosition(turned.x, turned.y);
        content.setRotation(content.rotation() + source.rotation);
    }
    content.setScale(content.scaleX() * source.scaleX, content.scaleY() * source.scaleY);
    // Taken last, because the matrix must already hold the final position, rotation and scale.
    home_ = Home{point, content.matrix()(point), content.scaleX(), content.scaleY(), content.rotation()};
}

void XmlAnimation::play(stage::Node& content) {
    pose_ = cursor_.start(motion_).pose;
    show(content);
    // In a loop the timer still runs from the round before, and a second callback would play at
    // double speed.
    if (!isPlaying()) run();
    notify(EFFECT_EVENT_STARTED);
}

void XmlAnimation::run() {
    timer_ = GlobalTimer::instance().addCallback({this, &XmlAnimation::tick});
    setPlaying(isPlaying());
}

void XmlAnimation::halt() {
    GlobalTimer::instance().removeCallback(timer_);
    timer_ = 0;
    setPlaying(false);
}

void XmlAnimation::tick() {
    const auto held = hold();
    const auto content = content_.lock();
    // Content that is gone counts as the end, and end halts then even in a loop.
    const auto step = content ? cursor_.step() : std::nullopt;
    if (!step) {
        end();
        return;
    }
    if (step->blend) content->setBlend(*step->blend);
    // The jump replaces the old pose before the change is added; the other way round the change
    // would be lost.
    pose_ = step->jump.value_or(pose_) + step->change;
    show(*content);
}

void XmlAnimation::end() {
    if (!settings_.bLoop || content_.expired()) {
        halt();
        notify(EFFECT_EVENT_ENDED);
        if (settings_.autoRemove) removeContent();
        return;
    }
    notify(EFFECT_EVENT_AFTER_LAST_FRAME);
    // The receiver may have stopped it.
    if (const auto content = content_.lock(); content && isPlaying()) play(*content);
}

void XmlAnimation::show(stage::Node& content) const {
    content.setScale(home_->scaleX * pose_.scaleX, home_->scaleY * pose_.scaleY);
    content.setRotation(home_->rotation + pose_.rotation);
    // Adding up changes can carry the opacity slightly past 0 or 1.
    content.setAlpha(std::clamp(pose_.alpha, 0.0, 1.0));
    // Scaling and turning have moved the point, so the content is shifted back until it lies at
    // home again. If it belongs at 50 and doubling the scale took it to 100, off is -50; the
    // pose's offset comes on top.
    const stage::Point off = home_->inParent - content.matrix()(home_->point);
    content.setPosition(content.x() + off.x + pose_.x, content.y() + off.y + pose_.y);
}

void XmlAnimation::removeContent() {
    if (const auto content = content_.lock()) content->removeFromParent();
}

void XmlAnimation::notify(const char* eventId) {
    // Holding the content here keeps the raw pointer in the event valid while receivers use it.
    const auto content = content_.lock();
    event_.aniContent = content.get();
    AnimationBase::notify(event_, eventId);
}

}  // namespace talvek
