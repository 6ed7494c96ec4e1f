#pragma once

#include <vector>

#include "stage/node.h"

namespace talvek {

struct ShareCardData;

// Rewards with their names, five to a line and centred, and below them the amounts of money and gold: what a
// letter or a login day brings. Where there is less room, see RewardStrip.
class RewardSheet : public stage::Node {
  public:
    static constexpr double WIDTH = 550;

    RewardSheet();

    // A card is the child "cards.reward0" and so on, by its place among the rewards.
    void setRewards(const std::vector<ShareCardData>& rewards);
    // In the middle of that area, and smaller if it needs more.
    void centreIn(const stage::Node& area);

  private:
    // The rewards at those places; returns their height.
    double showCards(const std::vector<ShareCardData>& rewards, const std::vector<std::size_t>& cards);
};

}  // namespace talvek
