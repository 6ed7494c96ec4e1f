#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "stage/node.h"
#include "talvek/core/display/animation/motion.h"
#include "talvek/game/constant.h"

namespace talvek {

class DisplayBase;
class HomeCard;

// What a finger does to the cards of the lineup: a tap opens the hero, a drag carries the card along the arc
// to another slot. The card doesn't follow the finger freely. An artist has drawn its way, and the finger
// chooses the point of it. The panel hears of either by an event of its own.
class LineupDrag : public stage::Listener {
  public:
    // `lineup` holds the cards' places, the frames beneath them, and the marks that say whether a card may be
    // dropped. Each card lies where its frame stands.
    LineupDrag(DisplayBase& panel, stage::Node& lineup);

    // Another card lies in this slot now; null for an empty one. The place goes back to where it rests,
    // unless a finger holds that same hero: he may be drawn anew under it.
    void cardChanged(int slot, HomeCard* card);
    void cancel();
    // The layout has moved the slots. The cards follow.
    void slotsMoved();

  private:
    static constexpr int slots = Constant::BATTLE_SLOTS_AMOUNT;

    void pressed(stage::PointerEvent& event);
    void left(stage::PointerEvent& event);
    void moved(stage::PointerEvent& event);
    void released(stage::PointerEvent& event);

    stage::Node& place(int slot) const;
    stage::Node& frame(int slot) const;
    bool mayDrop(int target) const;
    void showMarks();
    void hideMarks();
    void lift(HomeCard& card);
    void lower();
    void putBack(int slot);
    double dropAt(double x) const;
    void end();

    DisplayBase& panel_;
    stage::Node& lineup_;
    std::array<stage::Point, slots> _heroSlotPointAry;  // where each place rests
    std::vector<std::shared_ptr<stage::Node>> order_;   // of the places, from the back to the front
    MotionPointer _dragXml;

    int heldSlot_ = -1;  // the slot whose card is held
    int _dragTargetPos = -1;
    int finger_ = 0;
    bool _clickFlage = true;  // the press is still a tap
    std::string heldHero_;
    std::weak_ptr<stage::Node> lifted_;  // the card while it shows that it is pressed
};

}  // namespace talvek
