/*
 * Turns presses into clicks by arming a button under the finger and calling `clickCallback` if it
 * is released while still armed. The "Go" button ties its arrow's looping motion to its
 * visibility.
 */
#include "talvek/battle/scene/scene_buttons.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/battle/scene/battle_art.h"

namespace talvek {

SceneButton::SceneButton(const char* symbol, double scale) : Node(symbol) {
    stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    setScale(scale);
    setVisible(false);
    setChildrenTakeTaps(false);
    listen(stage::on::press, {this, "arm", [this](stage::Event&) { setArmed(true); }});
    listen(stage::on::leave, {this, "disarm", [this](stage::Event&) { setArmed(false); }});
    listen(stage::on::releaseOutside, {this, "disarm", [this](stage::Event&) { setArmed(false); }});
    listen(stage::on::release, this, &SceneButton::onRelease);
}

void SceneButton::setArmed(bool isArmed) {
    // Leaving and then releasing outside disarms twice. Without this test the second call would
    // shift the button again: from 10 to 11 when pressed, back to 10, then to 9.
    if (std::exchange(isArmed_, isArmed) == isArmed) return;
    const double shift = isArmed ? 1 : -1;
    setPosition(x() + shift, y() + shift);
}

void SceneButton::onRelease() {
    if (!isArmed_) return;
    setArmed(false);
    clickCallback();
}

ButtonGo::ButtonGo(double scale) : SceneButton("ButtonGo", scale) {}

void ButtonGo::setShown(bool isShown) {
    // The button starts hidden, so hiding it before it was first shown returns here, while
    // `bobbing_` is still null.
    if (isShown == visible()) return;
    setVisible(isShown);
    if (isShown) {
        bobbing_ = playMotion(BattleArt::motion(MotionFolder::scene, "ctrl_btn_go.xml"), find("arrow"),
                              {.autoRemove = false, .isSilent = true, .bLoop = true});
    } else {
        bobbing_->stop();
    }
}

}  // namespace talvek
