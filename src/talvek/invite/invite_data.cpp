/*
 * Measures the player's progress on the invitation tiers and turns the unclaimed ones into rows
 * for display. Progress isn't stored: each call counts User's inviteeUsers again, and the list's
 * order and the completed amount rest on the same test.
 */
#include "talvek/invite/invite_data.h"

#include <algorithm>

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

bool isTierReached(const BonusUiData& row) {
    return row.CompleteCondition >= row.ConditionMax;
}

}  // namespace

int32_t InviterData::countQualified(const std::map<std::string, int32_t>& inviteeLevels) const {
    // The level itself counts: levels 5, 10 and 12 against a condition of 10 give 2.
    return int32_t(std::ranges::count_if(
        inviteeLevels, [this](const auto& invitee) { return invitee.second >= conditionInviteeLevel; }));
}

BonusUiData InviterData::readBonusUiData() const {
    BonusUiData row;
    row.id = id;
    row.bonusName = name;
    row.bonusDescription = description;
    row.CompleteCondition = countQualified(User::instance().inviteeUsers);
    row.ConditionMax = conditionInviteeAmount;
    // Without a first reward the row keeps its default reward fields.
    if (const auto line = inviterRewards.empty() ? nullptr : inviterRewards.front()) {
        row.subId = line->id;
        row.rewardType = line->type;
        row.bonusUiData = line->readShareCardData();
    }
    return row;
}

std::vector<BonusUiData> InviteManager::getInviteRewardList() const {
    std::vector<const InviterData*> tiers;
    for (const auto& [id, tier] : mapDesignData) {
        if (tier && std::ranges::count(User::instance().inviteReceivedIds, tier->id) == 0)
            tiers.push_back(tier.get());
    }
    std::ranges::stable_sort(tiers, {}, &InviterData::index);
    std::vector<BonusUiData> rows;
    for (const auto* tier : tiers) rows.push_back(tier->readBonusUiData());
    // Being stable, this keeps the order by index within the reached and the unreached rows.
    std::ranges::stable_partition(rows, isTierReached);
    return rows;
}

int32_t InviteManager::getInviteRewardCompletedAmount() const {
    return int32_t(std::ranges::count_if(getInviteRewardList(), isTierReached));
}

}  // namespace talvek
