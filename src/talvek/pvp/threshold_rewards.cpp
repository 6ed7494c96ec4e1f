/*
 * Works out which rewards a player can claim from two maps whose keys are thresholds in decimal
 * text. `due` walks the table and keeps a place only if `line` finds a reward there and
 * `isClaimed` doesn't; `readBonusUiData` builds its rows on that same walk. `claim` writes into
 * the caller's own map, so the next `due` leaves the reward out.
 */
#include "talvek/pvp/threshold_rewards.h"

#include <algorithm>
#include <charconv>

#include "talvek/core/util/look_up.h"
#include "talvek/ui/bonus/bonus_ui_data.h"

namespace talvek {

namespace {

// The whole text has to be one number that fits: "5" gives 5, while "", "5a" and "99999999999"
// give nothing.
std::optional<std::int32_t> parseKeyNumber(std::string_view text) {
    std::int32_t number = 0;
    const char* const last = text.data() + text.size();
    const auto [end, error] = std::from_chars(text.data(), last, number);
    return error == std::errc() && end == last ? std::optional(number) : std::nullopt;
}

}  // namespace

std::optional<RewardKey> RewardKey::parse(std::string_view id) {
    // Only the first underscore splits, so "5_0_1" fails because "0_1" is no number.
    const auto gap = id.find('_');
    if (gap == std::string_view::npos) return std::nullopt;
    const auto threshold = parseKeyNumber(id.substr(0, gap)), index = parseKeyNumber(id.substr(gap + 1));
    return threshold && index ? std::optional(RewardKey{*threshold, *index}) : std::nullopt;
}

std::string RewardKey::id() const {
    return std::to_string(threshold) + "_" + std::to_string(index);
}

std::shared_ptr<const RewardData> ThresholdRewards::line(RewardKey key) const {
    return lookUp(lookUp(table_, key.threshold), key.index);
}

bool ThresholdRewards::isClaimed(RewardKey key) const {
    return std::ranges::count(lookUp(claimed_, key.threshold), key.index) > 0;
}

void ThresholdRewards::claim(RewardKey key) {
    if (!isClaimed(key)) claimed_[std::to_string(key.threshold)].push_back(key.index);
}

std::vector<RewardKey> ThresholdRewards::due(std::int32_t progress) const {
    std::vector<RewardKey> keys;
    for (const auto& [name, lines] : table_) {
        const auto threshold = parseKeyNumber(name);
        if (!threshold || *threshold > progress) continue;
        for (RewardKey key{*threshold, 0}; key.index < std::ssize(lines); ++key.index) {
            if (line(key) && !isClaimed(key)) keys.push_back(key);
        }
    }
    // The map orders its keys as text, with "10" before "5", so the numeric order has to be made
    // here.
    std::ranges::sort(keys);
    return keys;
}

std::vector<BonusUiData> ThresholdRewards::readBonusUiData(std::int32_t progress) const {
    std::vector<BonusUiData> rows;
    // With INT32_MAX as the progress no threshold is out of reach, so rewards still to be earned
    // get a row too.
    for (const RewardKey key : due(INT32_MAX)) {
        const auto reward = line(key);
        BonusUiData& row = rows.emplace_back();
        row.id = key.id();
        row.rewardType = reward->type;
        row.bonusUiData = reward->readShareCardData();
        row.bonusName = row.bonusUiData->name;
        row.bonusDescription = reward->description;
        // A reached reward keeps the row's default condition; progress 3 towards threshold 5 is
        // shown as 3 of 5.
        if (progress >= key.threshold) continue;
        row.CompleteCondition = progress;
        row.ConditionMax = key.threshold;
    }
    return rows;
}

}  // namespace talvek
