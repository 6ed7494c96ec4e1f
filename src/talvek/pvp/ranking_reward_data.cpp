/*
 * Turns the reward ranges of a ranking into what the panel shows, leaving out empty entries on
 * both levels.
 */
#include "talvek/pvp/ranking_reward_data.h"

#include "talvek/ui/pvp/ranking_ui_data.h"

namespace talvek {

RankRewardUiData RankingListRewardData::readUIData() const {
    RankRewardUiData view;
    view.rankFromNo = lowerLimit;
    view.rankToNo = upperLimit;
    for (const auto& reward : rewardList) {
        if (!reward) continue;
        ShareCardData& card = view.rewardAry.emplace_back(reward->readShareCardData());
        // A fixed amount isn't shown as a range: 5 to 5 becomes a minimum of 0 with the amount 5,
        // while 3 to 5 stays.
        if (card.amountMin == card.amount) card.amountMin = 0;
    }
    return view;
}

std::vector<RankRewardUiData> readRankRewardUiData(
    const std::vector<std::shared_ptr<RankingListRewardData>>& ranges) {
    std::vector<RankRewardUiData> views;
    for (const auto& range : ranges) {
        if (range) views.push_back(range->readUIData());
    }
    return views;
}

}  // namespace talvek
