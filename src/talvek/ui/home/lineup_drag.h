#pragma once

#include <array>
#include <memory>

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
    static constexpr const char* EVENT_CARD_CLICKED = "event_panel_home_hero_card_clicked";
    static constexpr const char* EVENT_EXCHANGE = "event_panel_home_exchange_clicked";

    // `lineup` holds the cards' places, the frames beneath them, and the marks that say whether a card may be
    // dropped. Where all of them stand now is where they rest.
    LineupDrag(DisplayBase& panel, stage::Node& lineup);

    void watch(HomeCard& card);
    // The card in this slot is about to change: the place goes back to where it rests, and a finger that
    // holds it has lost it.
    void settle(int slot);
    void cancel();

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
    void liftCard(bool lifted);
    void putBack(int slot);
    void end();

    DisplayBase& panel_;
    stage::Node& lineup_;
    std::array<stage::Point, slots> rests_;
    std::vector<std::shared_ptr<stage::Node>> order_;  // of the places, from the back to the front
    MotionPointer path_;

    int slot_ = -1;  // whose card is held
    int target_ = -1;
    int finger_ = 0;
    bool isTap_ = true;
    std::weak_ptr<stage::Node> lifted_;  // the card while it shows that it is pressed
};

}  // namespace talvek
