#pragma once

#include <vector>

#include "stage/node.h"

namespace talvek {

struct ShareCardData;

// Rewards with their names, five to a line and centred, and after them the amounts of gold and money: what a
// letter or a login day brings. Where there is less room, see RewardStrip.
class RewardSheet : public stage::Node {
  public:
    static constexpr double WIDTH = 550;

    RewardSheet();

    // A card is the child "cards.reward0" and so on, by its place among the rewards.
    void setRewards(const std::vector<ShareCardData>& rewards);
    // Puts the sheet into the middle of that area, as large as suits it.
    void centreIn(const stage::Node& area);
    // Then turning rays may shine behind each card. They replace what the holder, which lies below the sheet,
    // has.
    void showRays(stage::Node& holder);
};

}  // namespace talvek
