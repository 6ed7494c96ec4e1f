/*
 * Keeps a playing animation alive through a set in the current world and passes its events to the
 * registered receivers.
 */
#include "talvek/core/display/animation/animation_base.h"

#include <unordered_set>

#include "stage/world.h"

namespace talvek {

namespace {

struct PlayingAnimations {
    std::unordered_set<std::shared_ptr<AnimationBase>> all;
};

}  // namespace

// Unused in this edition.
void AnimationBase::replay() {
    // stop() takes the animation out of the world's set; without this pointer it could be gone
    // before start().
    const auto held = hold();
    stop();
    start();
}

void AnimationBase::addCallback(const std::string& msgID, ICallback callback) {
    callbacks_.registerCallback(msgID, std::move(callback));
}

void AnimationBase::removeCallback(const std::string& msgID) {
    callbacks_.removeCallback(msgID);
}

void AnimationBase::clearAllCallback() {
    callbacks_.clearCallback();
}

bool AnimationBase::hasCallback(const std::string& type) const {
    return callbacks_.hasCallback(type);
}

void AnimationBase::notify(DisplayEvent& event, const char* id) {
    if (isSilent_) return;
    event.setId(id);
    if (hasCallback(id)) callbacks_.invokeCallback(event);
}

void AnimationBase::setPlaying(bool playing) {
    const auto self = hold();
    // An animation that no shared pointer owns can't be held, so it never enters the world's set.
    if (!self) return;
    auto& all = stage::World::current().get<PlayingAnimations>().all;
    if (playing)
        all.insert(self);
    else
        all.erase(self);
}

}  // namespace talvek
