#pragma once

#include <vector>

#include "stage/node.h"

namespace talvek {

struct ShareCardData;

// The small picture of one reward, 104 x 104: a currency's own with its amount, else the thing's card.
stage::NodePointer makeRewardCard(const ShareCardData& reward);

// Rewards side by side: of a rank, an event, a letter. Too many for its room become smaller.
//
//     <RewardStrip name="rewards" x="24" y="60"/>
//     child<RewardStrip>("rewards").setRewards(letter.rewardAry, 560);
class RewardStrip : public stage::Node {
  public:
    enum class Align { left, centre };  // within the room

    void setRewards(const std::vector<ShareCardData>& rewards, double room, Align align = Align::left);
    // Then, for a strip that is shown small.
    void enlargeAmounts(double factor);
};

}  // namespace talvek
