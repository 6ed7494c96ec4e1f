/*
 * Keeps a tutorial pointer on its target and runs its clips from appearing to the callbacks at the
 * end. While on stage, follow runs on a timer: it finds the node, moves the ring or frame to it
 * and lays the hand where it covers the fewest words. The three pointers differ in how they end:
 * the ring and the frame wait for a tap, the third also goes by itself. Each plays a hiding clip
 * whose end calls finish. An interrupted clip has to be stopped as well as hidden, or its end
 * could reach a later step.
 */
#include "talvek/ui/guide/panel_guide.h"

#include <algorithm>

#include "stage/node_search.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// As guide.xml lays them out, from the pointer's origin.
constexpr double ringRoom = 75;  // the ring's radius, so that it runs below the words of the bottom bar
constexpr stage::Point ringCentre{258, 256}, frameCorner{8, 228}, frameSize{624, 148};
constexpr double frameRim = 10;
// A large hand would hide the buttons beside the one that it points at.
constexpr double handScale = 0.8;
// The room that it needs beside and below its tip.
constexpr double handRoom = 100;
// From a spot's middle to the tip, at most.
constexpr double mostHandReach = 80;

// Milliseconds, counted from the end of the showing clip.
constexpr double noClickPatience = 3000;

// Goes through the whole tree below root, also beneath nodes that match, but leaves root itself
// out. The change must not add or remove children during the walk.
void forEachNamed(const stage::Node& root, std::string_view name,
                  const std::function<void(stage::Node&)>& change) {
    for (const auto& child : root.children()) {
        if (child->name() == name) change(*child);
        forEachNamed(*child, name, change);
    }
}

// How much of the words that can be read inside a node would lie under the rectangle, in the units of
// `screen`.
double wordsUnder(const stage::Rect& area, const stage::Node& node, const stage::Node& screen) {
    // A hidden or fully transparent node takes its whole subtree out of the count.
    if (!node.visible() || node.alpha() == 0) return 0;
    double hidden = 0;
    if (!node.shownText().empty()) {
        // Only the overlap counts: a text of 80 by 20 with its left half under the area adds 800.
        // Texts that lie over each other are each counted.
        const stage::Rect words = node.boundsIn(screen).cutBy(area);
        hidden += words.width * words.height;
    }
    for (const auto& child : node.children()) hidden += wordsUnder(area, *child, screen);
    return hidden;
}

}  // namespace

void PanelGuide::setTarget(std::string path, stage::Point screen) {
    screen_ = screen;
    targetPath_ = std::move(path);
    // Without this, follow would stay on the node found for the earlier path as long as that is on
    // stage.
    target_.reset();
    // Emptied so that the hand is worked out anew, even if the next target lies in the same place.
    hand_.place = {};
    // Back to the designed size, which holds until a node is found to fit the frame to.
    fitTo(frameSize);
}

void PanelGuide::addedToStage() {
    DisplayBase::addedToStage();
    following_ = GlobalTimer::instance().addCallback({this, &PanelGuide::follow});
}

void PanelGuide::removedFromStage() {
    DisplayBase::removedFromStage();
    // follow dereferences parent(), so it must not run once the pointer is off the stage.
    GlobalTimer::instance().removeCallback(std::exchange(following_, 0));
}

void PanelGuide::follow() {
    auto target = target_.lock();
    // The tree is searched only while no target is held or the held one has left the stage. Until
    // one is found, the search repeats at each tick and the pointer stays where it is.
    if (!target || !target->onStage()) {
        const auto found = stage::findVisible(topmost(), targetPath_);
        if (found.empty()) return layHand(fixedPlace());
        target_ = target = found.front();
    }
    const stage::Rect place = target->boundsIn(*parent());
    const stage::Point middle{place.x + place.width / 2, place.y + place.height / 2};
    if (shape_ == GuideShape::circle) {
        // The ring stays whole beside an edge of the screen.
        const auto inside = [](double centre, double length) {
            // The upper limit never falls below the lower one, as std::clamp requires, even on a
            // screen narrower than the ring. On a screen 640 wide a target at 30 moves the centre
            // to 75 and the pointer's x to -183.
            return std::clamp(centre, ringRoom, std::max(length - ringRoom, ringRoom));
        };
        setPosition(inside(middle.x, screen_.x) - ringCentre.x, inside(middle.y, screen_.y) - ringCentre.y);
    } else {
        setPosition(place.x - frameCorner.x, place.y - frameCorner.y);
        fitTo({place.width, place.height});
    }
    layHand(place);
}

// Worked out from the pointer's present position: for a ring at the origin it is the square of 100
// whose corner is at 208, 206.
stage::Rect PanelGuide::fixedPlace() const {
    constexpr double radius = 50;
    if (shape_ == GuideShape::circle)
        return {x() + ringCentre.x - radius, y() + ringCentre.y - radius, 2 * radius, 2 * radius};
    return {x() + frameCorner.x, y() + frameCorner.y, frameSize.x, frameSize.y};
}

void PanelGuide::layHand(const stage::Rect& place) {
    // handFor walks the whole screen once per candidate, so its answer is kept until the place
    // changes. Words that change around a resting target don't move the hand.
    if (hand_.place != place) hand_ = handFor(place);
    forEachNamed(*this, "hand", [this](stage::Node& hand) {
        // The tip is in the parent's units, so the pointer's own position comes off.
        hand.setPosition(hand_.tip.x - x(), hand_.tip.y - y());
        // right and down are 1 or -1, so a negative one mirrors the hand at the same size.
        hand.setScale(handScale * hand_.right, handScale * hand_.down);
    });
}

// It points from below, from above or from a side, wherever it hides the fewest words on the screen.
PanelGuide::Hand PanelGuide::handFor(const stage::Rect& place) const {
    const bool isFrame = shape_ == GuideShape::rectangle;
    // On a frame the hand aims right of the middle: a place 200 wide at x 100 gives 240. A ring is
    // aimed at its centre.
    const double middleX = place.x + place.width * (isFrame ? 0.7 : 0.5),
                 middleY = place.y + place.height / 2;
    // Half the target's size, but at most 80, so on a large target the tip rests inside it and not
    // on its edge.
    const double reachX = std::min(place.width / 2, mostHandReach);
    const double reachY = std::min(place.height / 2, mostHandReach);
    std::vector<Hand> hands;
    for (const double down : {1, -1}) {
        for (const double right : {1, -1})
            hands.push_back({place, {middleX, middleY + down * reachY}, right, down});
    }
    for (const double right : {1, -1}) {
        // Only a ring is also approached from its sides, so it has six candidates and a frame
        // four.
        if (!isFrame) hands.push_back({place, {middleX + right * reachX, middleY}, right, 1});
    }
    // On a tie the first candidate wins, which is the hand below the target, reaching to the
    // right.
    return *std::ranges::min_element(hands, {}, [this](const Hand& hand) {
        // The hand spreads from its tip in the direction it is turned to, so a mirrored one takes
        // its 100 units to the left or upwards.
        const stage::Rect area{hand.tip.x - (hand.right < 0 ? handRoom : 0),
                               hand.tip.y - (hand.down < 0 ? handRoom : 0), handRoom, handRoom};
        const stage::Rect seen = area.cutBy({0, 0, screen_.x, screen_.y});
        // What lies beyond the screen's edge costs more than any words.
        return wordsUnder(area, topmost(), *parent()) + 10 * (handRoom * handRoom - seen.width * seen.height);
    });
}

void PanelGuide::fitTo(stage::Point size) {
    if (shape_ != GuideShape::rectangle) return;
    // The visible frame gets a rim on both sides, the touch areas none: a target of 200 by 60 has
    // a frame of 220 by 80 and is tapped on 200 by 60.
    const auto resize = [&](double rim) {
        return [=](stage::Node& node) {
            node.setWidth(size.x + 2 * rim);
            node.setHeight(size.y + 2 * rim);
        };
    };
    forEachNamed(*this, "frame", resize(frameRim));
    forEachNamed(*this, "mouse", resize(0));
    forEachNamed(*this, "rectangleMouse", resize(0));
}

void PanelGuide::prepare(std::string_view clip, Callback ended) {
    auto& animation = child<UIAnimation>(clip);
    // The clips are children from the start, so they must wait for play instead of running when
    // the pointer is added.
    animation.setWhenAdded(UIAnimation::WhenAdded::wait);
    animation.registerStopCallback(std::move(ended));
    animation.setVisible(false);
}

void PanelGuide::play(std::string_view clip) {
    auto& animation = child<UIAnimation>(clip);
    animation.setVisible(true);
    animation.playUIAni();
}

// The end of a clip that was cut short must not reach the next step.
void PanelGuide::conceal(std::string_view clip) {
    auto& animation = child<UIAnimation>(clip);
    animation.stop();
    animation.setVisible(false);
}

void PanelGuide::finish(Tapped tapped) {
    if (!onStage()) return hide();  // another overlay has taken its place
    // Copied first, because uiMain may set new callbacks, and the stop called below must still be
    // the one of this step.
    const auto uiMain = uiMainStopCallback_, stop = stopCallback_;
    uiMain();
    hide();
    // Comes after hide, so that a step which it shows isn't hidden again. Without a tap only the
    // first callback runs.
    if (tapped == Tapped::yes) stop();
}

// ---------------------------------------------------------------- the ring

TALVEK_SYMBOL(PanelGuideCircle)

PanelGuideCircle::PanelGuideCircle() : PanelGuide("PanelGuideCircle", GuideShape::circle) {
    prepare("show_ani", {this, &PanelGuideCircle::onShown});
    prepare("click_ani");
    prepare("hide_ani", {this, "gone", [this] { finish(Tapped::yes); }});
    // The touch area stays off until onShown, so the ring can't be tapped while it first appears.
    child("mouse").setVisible(false);
    child("mouse").listen(stage::on::tap, this, &PanelGuideCircle::hideAni);
}

void PanelGuideCircle::show() {
    hide();
    play("show_ani");
}

void PanelGuideCircle::onShown() {
    child("mouse").setVisible(true);
    play("click_ani");
}

void PanelGuideCircle::pointAgain() {
    // Nothing to repeat before the ring has fully appeared or once it is going. The end of the
    // repeated clip leads to onShown again, which restarts click_ani.
    if (!child("mouse").visible() || child("hide_ani").visible()) return;
    conceal("click_ani");
    play("show_ani");
}

void PanelGuideCircle::hideAni() {
    // A tap may come during a repeated showing, whose end would otherwise start click_ani over the
    // hiding clip.
    conceal("show_ani");
    conceal("click_ani");
    play("hide_ani");
}

void PanelGuideCircle::hide() {
    for (const char* clip : {"show_ani", "click_ani", "hide_ani"}) conceal(clip);
    child("mouse").setVisible(false);
}

// ---------------------------------------------------------------- the frame

TALVEK_SYMBOL(PanelGuideRectangle)

PanelGuideRectangle::PanelGuideRectangle() : PanelGuide("PanelGuideRectangle", GuideShape::rectangle) {
    prepare("show_ani");
    prepare("hide_ani", {this, "gone", [this] { finish(Tapped::yes); }});
    // Unlike the ring's, this area isn't switched off while show_ani runs, so an early tap also
    // ends the step.
    child("mouse").listen(stage::on::tap, this, &PanelGuideRectangle::hideAni);
}

void PanelGuideRectangle::show() {
    conceal("hide_ani");
    conceal("show_ani");
    play("show_ani");
}

void PanelGuideRectangle::pointAgain() {
    // A frame that is already going must not appear again over its hiding clip.
    if (!child("hide_ani").visible()) play("show_ani");
}

void PanelGuideRectangle::hideAni() {
    conceal("show_ani");
    play("hide_ani");
}

// ---------------------------------------------------------------- the one that goes by itself

TALVEK_SYMBOL(PanelGuideNoClick)

PanelGuideNoClick::PanelGuideNoClick() : PanelGuide("PanelGuideNoClick", GuideShape::circle) {
    // Both areas are bound once, and show makes just the one visible that fits the shape.
    for (const char* area : {"circleMouse", "rectangleMouse"})
        child(area).listen(stage::on::tap, this, &PanelGuideNoClick::onTap);
}

void PanelGuideNoClick::playNew(std::string_view circle, std::string_view rectangle, Callback ended) {
    // A new clip is made for each showing and hiding, with its own end callback; stopShowing
    // throws it away.
    const auto clip = stage::World::current().get<stage::Symbols>().create<UIAnimation>(
        shape() == GuideShape::circle ? circle : rectangle);
    clip->registerStopCallback(std::move(ended));
    child("ani_mc").addChild(clip);
}

void PanelGuideNoClick::show() {
    // Clears the clip, the timer and isHiding_ left by an earlier step; with isHiding_ still set,
    // hideAni would do nothing.
    hide();
    tapped_ = Tapped::no;
    child(shape() == GuideShape::circle ? "circleMouse" : "rectangleMouse").setVisible(true);
    playNew("CircleNoClickAni", "RectangleNoClickAni", {this, &PanelGuideNoClick::onShown});
}

void PanelGuideNoClick::onShown() {
    patience_ = GlobalTimer::instance().addCallback({this, &PanelGuideNoClick::hideAni}, noClickPatience,
                                                    GlobalTimer::Repeat::once);
}

void PanelGuideNoClick::onTap() {
    // Set before hideAni returns early, so a tap during the hiding clip still counts: finish reads
    // tapped_ only when that clip ends.
    tapped_ = Tapped::yes;
    hideAni();
}

void PanelGuideNoClick::hideAni() {
    // The timer and a tap may both ask for it, but only the first starts the hiding clip.
    if (std::exchange(isHiding_, true)) return;
    stopShowing();
    playNew("CircleHideNoClickAni", "RectangleHideNoClickAni", {this, "gone", [this] { finish(tapped_); }});
}

void PanelGuideNoClick::stopShowing() {
    GlobalTimer::instance().removeCallback(std::exchange(patience_, 0));
    auto& holder = child("ani_mc");
    // The cast is unchecked, so ani_mc may hold nothing but UIAnimation clips. They are stopped
    // before they are removed, so that none reports its end afterwards.
    for (const auto& clip : holder.children()) static_cast<UIAnimation&>(*clip).stop();
    holder.removeChildren();
}

void PanelGuideNoClick::hide() {
    stopShowing();
    child("circleMouse").setVisible(false);
    child("rectangleMouse").setVisible(false);
    isHiding_ = false;
}

}  // namespace talvek
