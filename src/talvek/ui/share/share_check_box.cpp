/*
 * Turns touches on three areas into a mode from 0 to 2 and draws it with black, green and red
 * bars. A press goes to touched, which refuses, jumps or begins a drag; during a drag, moved
 * places the knob and snap changes mode_ when a stop is near. The release reaches settle through
 * the stage root, which takes the listeners off, redraws from mode_ and tells the owner. What the
 * bars show in between is temporary; mode_ is what counts.
 */
#include "talvek/ui/share/share_check_box.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr std::array<double, 3> stops{0, 102, 202};  // where the knob stands
// Nearer than 17 to a stop, the knob snaps to it. Farther than 51 beyond the highest allowed stop,
// half of the first gap of 102, the bars turn red.
constexpr double snapDistance = 17, refusedBeyond = 51;
constexpr double middleStart = 33, middleWidth = 206, halfWidth = 103;
constexpr std::array<std::string_view, 3> areas{"hot_area_left", "hot_area_middle", "hot_area_right"};

stage::Node& stageRoot() {
    return stage::World::current().get<stage::Stage>().root();
}

}  // namespace

TALVEK_SYMBOL(ShareCheckBox)

ShareCheckBox::ShareCheckBox() {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareCheckBox");
    for (const auto area : areas) {
        child(area).listen(stage::on::press, this, &ShareCheckBox::touched);
        child(area).listen(stage::on::release, this, &ShareCheckBox::touched);
    }
    setMaxMode(LOW);
    setCurrMode(LOW);
}

void ShareCheckBox::setMaxMode(int mode) {
    if (mode < LOW || mode > HIGH) return;
    maxMode_ = mode;
    // A maximum of LOW shows both marks, MIDDLE shows forbidden3 alone, and HIGH shows neither.
    child("forbidden2").setVisible(mode < MIDDLE);
    child("forbidden3").setVisible(mode < HIGH);
}

void ShareCheckBox::showBars(std::string_view colour, std::array<bool, 3> shown) {
    const std::string bar = "bar_" + std::string(colour);
    child(bar + "_left").setVisible(shown[0]);
    child(bar + "_middle").setVisible(shown[1]);
    child(bar + "_right").setVisible(shown[2]);
}

void ShareCheckBox::setCurrMode(int mode) {
    if (mode < LOW || mode > HIGH) return;
    // With a maximum of MIDDLE, a request for HIGH gives MIDDLE. Other numbers were turned away
    // above, which keeps mode_ a valid index into stops.
    mode_ = std::min(mode, maxMode_);
    const bool isMiddle = mode_ == MIDDLE;
    // At MIDDLE the middle bar shows in both colours, each half as wide; at LOW it is all black,
    // at HIGH all green.
    showBars("blk", {mode_ == LOW, mode_ != HIGH, mode_ != HIGH});
    showBars("green", {mode_ != LOW, mode_ != LOW, mode_ == HIGH});
    showBars("red", {});
    auto& empty = child("bar_blk_middle");
    // At MIDDLE the empty half begins at 33 + 103 = 136. Position and widths are set anew each
    // time, because a drag changes them in fillTo.
    empty.setX(isMiddle ? middleStart + halfWidth : middleStart);
    empty.setWidth(isMiddle ? halfWidth : middleWidth);
    child("bar_green_middle").setWidth(isMiddle ? halfWidth : middleWidth);
    child("btn").setX(stops[std::size_t(mode_)]);
}

void ShareCheckBox::showRefused() {
    showBars("blk", {});
    showBars("green", {});
    showBars("red", {true, true, true});
}

// A press and the release after it, over the area of a stop. Every one of them ends in settle, so that the
// owner never misses where the knob has gone.
void ShareCheckBox::touched(stage::PointerEvent& event) {
    // The place of the name in areas is the mode, so "hot_area_right" gives 2, which is HIGH.
    const int mode = int(std::ranges::find(areas, event.current->name()) - areas.begin());
    // Heard on the root, since the pointer may be let go outside the slider.
    stageRoot().listen(stage::on::release, this, &ShareCheckBox::settle);
    if (mode > maxMode_) {
        showRefused();
    } else if (mode != mode_) {
        setCurrMode(mode);
    } else {
        // A drag begins only at the stop where the knob already stands. The start values let moved
        // work out the whole way afresh each time, so no rounding adds up.
        startX_ = event.position.x;
        startKnobX_ = child("btn").x();
        scale_ = matrixToStage().scale();
        stageRoot().listen(stage::on::move, this, &ShareCheckBox::moved);
    }
}

void ShareCheckBox::moved(stage::PointerEvent& event) {
    // At a scale of 2, a way of 60 on the stage is 30 in own units, in which the stops are given.
    const double way = (event.position.x - startX_) / scale_;
    const double knobX = std::clamp(startKnobX_ + way, stops[LOW], stops[HIGH]);
    child("btn").setX(knobX);
    // The order counts: fillTo draws for any place, snap then redraws cleanly near an allowed
    // stop, and a refusal comes last so that its red bars replace the others.
    fillTo(knobX);
    snap(knobX);
    if (knobX > stops[std::size_t(maxMode_)] + refusedBeyond) showRefused();
}

// The filled part ends beneath the middle of the knob.
void ShareCheckBox::fillTo(double knobX) {
    const double end = knobX + child("btn").width() / 2;
    auto &first = child("bar_blk_left"), &last = child("bar_blk_right");
    if (end > first.x() + first.width()) {
        showBars("red", {});
        showBars("blk", {false, true, last.visible()});
        showBars("green", {true, true, child("bar_green_right").visible()});
        auto &filled = child("bar_green_middle"), &empty = child("bar_blk_middle");
        filled.setX(child("bar_green_left").x() + child("bar_green_left").width());
        filled.setWidth(end - filled.x());
        empty.setX(end);
        // Stays at least 1 when the middle of the knob has passed the start of the right bar: with
        // that at 240 and end at 250, the width is 1 and not -10.
        empty.setWidth(std::max(last.x() - end, 1.0));
    }
    if (end < last.x()) {
        // A knob drawn back from HIGH turns the right bar black again.
        last.setVisible(true);
        child("bar_green_right").setVisible(false);
    }
}

void ShareCheckBox::snap(double knobX) {
    for (const int mode : {LOW, MIDDLE, HIGH}) {
        if (std::abs(knobX - stops[std::size_t(mode)]) >= snapDistance) continue;
        // The stops are more than twice 17 apart, so at most one is near. Near a refused stop the
        // search ends too, but mode_ stays.
        if (mode <= maxMode_) setCurrMode(mode);
        return;
    }
}

void ShareCheckBox::settle() {
    stageRoot().unlisten(stage::on::release, this, &ShareCheckBox::settle);
    stageRoot().unlisten(stage::on::move, this, &ShareCheckBox::moved);
    // Between stops, mode_ still holds the last one reached: a knob drawn from 0 and let go at 60
    // returns to 0. This also clears the red bars.
    setCurrMode(mode_);
    selectCallback_(mode_);
}

}  // namespace talvek
