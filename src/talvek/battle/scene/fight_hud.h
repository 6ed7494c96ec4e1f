#pragma once

#include <array>

#include "stage/node.h"

namespace talvek {

// The counters at the edge of the battle scene: the round, and the drops of the whole battle by kind. It also
// shows each drop where its enemy has died, and counts it when its picture has faded.
class FightHud : public stage::Node {
  public:
    static void initClasses();

    FightHud(double width, double height, double scale);

    // 0 hides the counter.
    void setRound(int32_t round);

    // The place is in the scene's pixels.
    void showAniDropCards(int32_t rewardType, stage::Point place);
    bool hasDropsInFlight() const { return !drops_->children().empty(); }
    // Drops lie on the ground, so they move with it.
    void moveDrops(double down);

  private:
    void setDropCount(size_t kind, int32_t count);

    const double scale_;
    const stage::NodePointer counters_, drops_;
    std::array<int32_t, 4> totals_{};
};

}  // namespace talvek
