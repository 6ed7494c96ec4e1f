/*
 * Plays the story clip and waits for a tap at its end. The end of the clip shows the prompt and
 * sets isTold_; earlier taps do nothing, and the first one afterwards clears the flag and calls
 * finished_.
 */
#include "talvek/ui/user/user_create_opening.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

UserCreateOpening::UserCreateOpening(stage::Callback<void()> finished) : finished_(std::move(finished)) {
    stage::World::current().get<stage::Symbols>().fill(*this, "UserCreateOpening");
    // The panel makes this node before the name is entered, so the story waits for playAuto.
    child<UIAnimation>("story").setWhenAdded(UIAnimation::WhenAdded::wait);
    child<UIAnimation>("story").registerStopCallback({this, &UserCreateOpening::onToldAll});
    child("prompt").setVisible(false);
    listen(stage::on::tap, this, &UserCreateOpening::onTap);
}

void UserCreateOpening::playAuto() {
    child<UIAnimation>("story").playUIAni();
}

void UserCreateOpening::onToldAll() {
    isTold_ = true;
    child("prompt").setVisible(true);
}

void UserCreateOpening::onTap() {
    if (!std::exchange(isTold_, false)) return;
    const auto finished = finished_;  // it takes this off the screen
    finished();
}

}  // namespace talvek
