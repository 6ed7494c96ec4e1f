#include "talvek/ui/home/lineup_drag.h"

#include <algorithm>
#include <cmath>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/display/display_base.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/home/home_events.h"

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

size_t pointUnder(double x) {
    if (x <= leftEnd) return 0;
    if (x >= rightEnd) return lastPoint;
    return size_t((x - leftEnd) / travelOfAPoint);
}

}  // namespace

LineupDrag::LineupDrag(DisplayBase& panel, stage::Node& lineup)
    : panel_(panel), lineup_(lineup), path_(ResManager::instance().getXMLRes(pathFile)) {
    for (int slot = 0; slot < slots; ++slot) rests_[size_t(slot)] = place(slot).position();
    for (const auto& child : lineup_.children()) {
        if (child->name().starts_with("posCard")) order_.push_back(child);
    }
    hideMarks();
    stageRoot().listen(stage::on::release, this, &LineupDrag::released);
}

void LineupDrag::watch(HomeCard& card) {
    card.setChildrenTakeTaps(false);
    card.listen(stage::on::press, this, &LineupDrag::pressed);
    card.listen(stage::on::leave, this, &LineupDrag::left);
}

// ---------------------------------------------------------------- the gesture

void LineupDrag::pressed(stage::PointerEvent& event) {
    const auto* card = dynamic_cast<HomeCard*>(event.current);
    if (slot_ >= 0 || !card || !card->parent()) return;
    slot_ = card->pos;
    finger_ = event.finger;
    lifted_ = event.current->weak_from_this();
    liftCard(true);
    place(slot_).bringToFront();
    stageRoot().listen(stage::on::move, this, &LineupDrag::moved);
}

void LineupDrag::left(stage::PointerEvent& event) {
    if (event.finger == finger_) liftCard(false);
}

void LineupDrag::moved(stage::PointerEvent& event) {
    if (slot_ < 0 || event.finger != finger_ || !path_ || path_->keyframes.empty()) return;
    const size_t point = pointUnder(panel_.toLocal(event.position).x);
    const auto& pose = path_->keyframe(std::min(point, path_->keyframes.size() - 1));
    auto& held = place(slot_);
    held.setPosition(leftEnd + pose.x.value_or(0), pathTop + pose.y.value_or(0));
    if (pose.rotation) held.setRotation(*pose.rotation + pathTurn);
    if (std::abs(held.x() - rests_[size_t(slot_)].x) >= dragBegins) isTap_ = false;

    const int target = std::clamp(int(std::floor(held.x() / slotWidth)), 0, slots - 1);
    if (target == std::exchange(target_, target)) return;
    showMarks();
}

void LineupDrag::released(stage::PointerEvent& event) {
    if (slot_ < 0 || event.finger != finger_) return;
    const int slot = slot_, target = target_;
    if (isTap_) {
        putBack(slot);
        end();
        HeroSlotEvent tapped(EVENT_CARD_CLICKED);
        tapped.pos = slot;
        panel_.invokeCallback(tapped);
    } else if (!mayDrop(target)) {
        putBack(slot);
        end();
    } else {
        // It stays where it was dropped until the server has agreed.
        end();
        HeroExchangeEvent dropped(EVENT_EXCHANGE);
        dropped.pos = slot;
        dropped.targetPos = target;
        panel_.invokeCallback(dropped);
    }
}

void LineupDrag::end() {
    stageRoot().unlisten(stage::on::move, this, &LineupDrag::moved);
    liftCard(false);
    hideMarks();
    for (const auto& place : order_) place->bringToFront();
    slot_ = target_ = -1;
    isTap_ = true;
}

void LineupDrag::cancel() {
    if (slot_ < 0) return;
    putBack(slot_);
    end();
}

void LineupDrag::settle(int slot) {
    if (slot == slot_) end();
    putBack(slot);
}

// ---------------------------------------------------------------- places and marks

stage::Node& LineupDrag::place(int slot) const {
    return lineup_.child("posCard" + std::to_string(slot));
}

stage::Node& LineupDrag::frame(int slot) const {
    return lineup_.child("slot" + std::to_string(slot));
}

// The lineup is never without its leader.
bool LineupDrag::mayDrop(int target) const {
    return slot_ != Constant::HERO_ROLE_LEADER || !place(target).children().empty();
}

void LineupDrag::putBack(int slot) {
    place(slot).setPosition(rests_[size_t(slot)].x, rests_[size_t(slot)].y);
    place(slot).setRotation(frame(slot).rotation());
}

void LineupDrag::showMarks() {
    const bool may = mayDrop(target_);
    lineup_.child("canExchange").setVisible(may);
    lineup_.child("notExchange").setVisible(!may);
    auto& mark = lineup_.child(may ? "canExchange" : "notExchange");
    const auto& ground = frame(target_);
    mark.setPosition(rests_[size_t(target_)].x, rests_[size_t(target_)].y);
    mark.setRotation(ground.rotation());
    mark.setScale(ground.scaleX(), ground.scaleY());
}

void LineupDrag::hideMarks() {
    for (const char* mark : {"canExchange", "notExchange"}) lineup_.child(mark).setVisible(false);
}

void LineupDrag::liftCard(bool lifted) {
    const auto card = lifted_.lock();
    if (!card) return;
    const double shift = lifted ? pressedShift : -pressedShift;
    card->setPosition(card->x() + shift, card->y() + shift);
    card->setAlpha(lifted ? pressedAlpha : 1);
    if (!lifted) lifted_.reset();
}

}  // namespace talvek
