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

    void setRewards(const std::vector<ShareCardData>& rewards);
    // In the middle of that area, and smaller if it needs more.
    void centreIn(const stage::Node& area);

  private:
    double showCards(const std::vector<const ShareCardData*>& cards);  // returns their height
};

}  // namespace talvek
