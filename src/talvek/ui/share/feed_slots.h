#pragma once

#include <string_view>
#include <vector>

#include "stage/node.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

class ShareYellowGrid9;

// Plays the clip of this name once over the middle of a card, and takes it away again: "CardSmallEffect1" for
// small cards, "CardLargeEffect4" for large ones.
void playCardEffect(stage::Node& card, std::string_view effect, stage::Callback<void()> ended = {});

// The six slots for what a card is fed with. When the server has agreed they burn away one after another, a
// beat apart, and the screen times its own effects by the same beat. No step outlasts the slots.
//
//     slots.feed(heroInfo().child("card_slot"));
//     slots.afterBeats(slots.amount(), {this, &HeroLvupInfoPanel::showNewLevel});
class FeedSlots : public stage::Node {
  public:
    static constexpr int SLOT_AMOUNT = 6;
    static constexpr double BEAT = 100;  // milliseconds

    FeedSlots();

    void setType(std::string_view type);  // the ground of empty slots, one of ShareYellowGrid9
    void setPlusIconIsShow(bool shown);   // on empty slots

    // Small cards for the first slots; the others are emptied. Steps that are still to come are dropped.
    void setCards(const std::vector<stage::NodePointer>& cards);
    int amount() const { return amount_; }  // of the last setCards

    // They fly into this card of the same page.
    enum class Sound { absorbed, none };
    void feed(const stage::Node& eater, Sound sound = Sound::absorbed);
    void afterBeats(int beats, stage::Callback<void()> step);  // 0 is the next frame

  private:
    ShareYellowGrid9& slot(int index) const;
    void setCard(int index, const stage::NodePointer& card);
    void burn(int index, Sound sound);

    std::weak_ptr<stage::Node> page_;  // where the cards fly
    stage::Point eater_;               // on the stage
    int amount_ = 0;
    bool showsPlus_ = false;
    std::vector<GlobalTimer::Id> steps_;
};

}  // namespace talvek
