/*
 * Turns a finger on the lineup's cards into a tap event, an exchange event or a return to the
 * slot. pressed takes hold of a card and starts listening for moves, moved poses its place on the
 * drawn path and notes the slot below, and released reports what came of it. heldSlot_ is 0 or
 * more only while a gesture runs, and end clears it with the rest of the gesture's state. A
 * dropped card stays where it is until cardChanged or slotsMoved puts its place back.
 */
#include "talvek/ui/home/lineup_drag.h"

#include <algorithm>
#include <cmath>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/display/display_base.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/home/home_events.h"
#include "talvek/ui/home/panel_home.h"

namespace talvek {

namespace {

constexpr const char* pathFile = "art_assets/action/ui/exchange_hero_ani.xml";

// In points of the panel, and in degrees.
constexpr double leftEnd = 67, rightEnd = 572, travelOfAPoint = 5;
constexpr int lastPoint = 100;
constexpr double pathTop = 104, pathTurn = 10;
constexpr double dragBegins = 30, slotWidth = 128;
constexpr double pressedAlpha = 0.8, pressedShift = 1;

stage::Node& stageRoot() {
    return stage::World::current().get<stage::Stage>().root();
}

// One point of the path for each 5 of the way: x 167 gives (167 - 67) / 5 = 20. Just before the
// right end the result is already 100, so the ends join without a jump.
size_t pointUnder(double x) {
    if (x <= leftEnd) return 0;
    if (x >= rightEnd) return lastPoint;
    return size_t((x - leftEnd) / travelOfAPoint);
}

}  // namespace

LineupDrag::LineupDrag(DisplayBase& panel, stage::Node& lineup)
    : panel_(panel), lineup_(lineup), _dragXml(ResManager::instance().getXMLRes(pathFile)) {
    // Must be read before a layout moves the slots, since dropAt measures later shifts against
    // these points.
    for (int slot = 0; slot < slots; ++slot) _heroSlotPointAry[size_t(slot)] = frame(slot).position();
    for (const auto& child : lineup_.children()) {
        if (child->name().starts_with("posCard")) order_.push_back(child);
    }
    hideMarks();
    stageRoot().listen(stage::on::release, this, &LineupDrag::released);
    stageRoot().listen(stage::on::letGo, this, &LineupDrag::cancel);
}

void LineupDrag::cardChanged(int slot, HomeCard* card) {
    if (card) {
        card->setChildrenTakeTaps(false);
        card->listen(stage::on::press, this, &LineupDrag::pressed);
        card->listen(stage::on::leave, this, &LineupDrag::left);
    }
    if (slot != heldSlot_) return putBack(slot);
    if (card && card->heroID == heldHero_) return lift(*card);
    cancel();
}

// ---------------------------------------------------------------- the gesture

void LineupDrag::pressed(stage::PointerEvent& event) {
    auto* card = dynamic_cast<HomeCard*>(event.current);
    // A second finger finds heldSlot_ taken and is ignored.
    if (heldSlot_ >= 0 || !card || !card->parent()) return;
    heldSlot_ = card->pos;
    finger_ = event.finger;
    heldHero_ = card->heroID;
    lift(*card);
    place(heldSlot_).bringToFront();
    stageRoot().listen(stage::on::move, this, &LineupDrag::moved);
}

void LineupDrag::left(stage::PointerEvent& event) {
    if (event.finger == finger_) lower();
}

void LineupDrag::moved(stage::PointerEvent& event) {
    if (heldSlot_ < 0 || event.finger != finger_ || !_dragXml || _dragXml->keyframes.empty()) return;
    const size_t point = pointUnder(panel_.toLocal(event.position).x);
    // The path may have fewer keyframes than there are points, so its last one serves for the
    // rest.
    const auto& pose = _dragXml->keyframe(std::min(point, _dragXml->keyframes.size() - 1));
    auto& held = place(heldSlot_);
    held.setPosition(leftEnd + pose.x.value_or(0), pathTop + pose.y.value_or(0));
    held.setY(held.y() + dropAt(held.x()));
    if (pose.rotation) held.setRotation(*pose.rotation + pathTurn);
    // Stays false until end, so a card carried away and back counts as dropped, not tapped.
    if (std::abs(held.x() - _heroSlotPointAry[size_t(heldSlot_)].x) >= dragBegins) _clickFlage = false;

    // x 300 lies over slot 2, as 300 / 128 is about 2.3. The old target starts at -1, so the first
    // move counts as a change too; later ones redraw only when the slot differs.
    const int target = std::clamp(int(std::floor(held.x() / slotWidth)), 0, slots - 1);
    if (target == std::exchange(_dragTargetPos, target)) return;
    held.setScale(frame(target).scaleX());  // as large as it would lie there
    showMarks();
}

void LineupDrag::released(stage::PointerEvent& event) {
    if (heldSlot_ < 0 || event.finger != finger_) return;
    // Copied since end sets both to -1. It runs before the event goes out, so a cardChanged called
    // in answer finds no gesture and puts the place back.
    const int slot = heldSlot_, target = _dragTargetPos;
    if (_clickFlage) {
        putBack(slot);
        end();
        HeroSlotEvent tapped(PanelHome::EVENT_HERO_CARD);
        tapped.pos = slot;
        panel_.invokeCallback(tapped);
    } else if (!mayDrop(target)) {
        putBack(slot);
        end();
    } else {
        // It stays where it was dropped until the server has agreed.
        end();
        HeroExchangeEvent dropped(PanelHome::EVENT_EXCHANGE);
        dropped.pos = slot;
        dropped.targetPos = target;
        panel_.invokeCallback(dropped);
    }
}

void LineupDrag::end() {
    stageRoot().unlisten(stage::on::move, this, &LineupDrag::moved);
    lower();
    hideMarks();
    // pressed and showMarks have raised nodes; in this order the places return to their old
    // stacking.
    for (const auto& place : order_) place->bringToFront();
    heldSlot_ = _dragTargetPos = -1;
    _clickFlage = true;
}

void LineupDrag::cancel() {
    if (heldSlot_ < 0) return;
    putBack(heldSlot_);
    end();
}

// ---------------------------------------------------------------- places and marks

stage::Node& LineupDrag::place(int slot) const {
    return lineup_.child("posCard" + std::to_string(slot));
}

stage::Node& LineupDrag::frame(int slot) const {
    return lineup_.child("slot" + std::to_string(slot));
}

void LineupDrag::slotsMoved() {
    for (int slot = 0; slot < slots; ++slot) putBack(slot);
}

// How far below the arc a dragged card passes, so that it meets the slots where they have been moved.
double LineupDrag::dropAt(double x) const {
    const auto drop = [this](int slot) { return frame(slot).y() - _heroSlotPointAry[size_t(slot)].y; };
    int right = 1;
    while (right < slots - 1 && frame(right).x() < x) ++right;
    // Halfway between frames that moved down by 10 and 20 the drop is 15; outside the outer frames
    // the nearest one's drop holds. The frames must stand at different x, rising with the slot.
    const double way = (x - frame(right - 1).x()) / (frame(right).x() - frame(right - 1).x());
    return std::lerp(drop(right - 1), drop(right), std::clamp(way, 0.0, 1.0));
}

// The lineup is never without its leader.
bool LineupDrag::mayDrop(int target) const {
    // An empty place under the leader would leave nobody to take his slot in return; other cards
    // may go to any slot.
    return heldSlot_ != Constant::HERO_ROLE_LEADER || !place(target).children().empty();
}

void LineupDrag::putBack(int slot) {
    place(slot).setPosition(frame(slot).x(), frame(slot).y());
    place(slot).setRotation(frame(slot).rotation());
    place(slot).setScale(frame(slot).scaleX());
}

void LineupDrag::showMarks() {
    const bool may = mayDrop(_dragTargetPos);
    lineup_.child("canExchange").setVisible(may);
    lineup_.child("notExchange").setVisible(!may);
    auto& mark = lineup_.child(may ? "canExchange" : "notExchange");
    const auto& ground = frame(_dragTargetPos);
    mark.setPosition(ground.x(), ground.y());
    mark.setRotation(ground.rotation());
    mark.setScale(ground.scaleX(), ground.scaleY());
    mark.bringToFront();  // also of the card, which lies on it
}

void LineupDrag::hideMarks() {
    for (const char* mark : {"canExchange", "notExchange"}) lineup_.child(mark).setVisible(false);
}

void LineupDrag::lift(HomeCard& card) {
    card.setPosition(card.x() + pressedShift, card.y() + pressedShift);
    card.setAlpha(pressedAlpha);
    // Held weakly, as the card may be replaced while pressed; lower then has nothing to undo.
    lifted_ = card.weak_from_this();
}

void LineupDrag::lower() {
    const auto card = lifted_.lock();
    if (!card) return;
    card->setPosition(card->x() - pressedShift, card->y() - pressedShift);
    card->setAlpha(1);
    lifted_.reset();
}

}  // namespace talvek
