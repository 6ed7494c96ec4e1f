#pragma once

#include <compare>
#include <optional>

#include "talvek/monster/monster_data.h"

namespace talvek {

struct BonusUiData;

// Names one reward by its threshold and its place among that threshold's rewards: "5_0".
struct RewardKey {
    static std::optional<RewardKey> parse(std::string_view id);  // empty for any other text
    std::string id() const;
    auto operator<=>(const RewardKey&) const = default;

    std::int32_t threshold = 0;
    std::int32_t index = 0;
};

// Rewards that wins, attempts or points unlock, each of which is claimed once. It is a short-lived view of
// the design data's table and of the claimed set, which its user keeps; client and practice server both use
// it.
//
//     ThresholdRewards rewards(ArenaManager::instance().mapDailyRewards, mainPage.mapClaimedRewards);
//     page.showBonusList(rewards.readBonusUiData(winsToday));
//     if (const auto line = rewards.line(key)) { grant.add(line, uuids); rewards.claim(key); }
class ThresholdRewards {
  public:
    // Both are keyed by the threshold in decimal.
    using Table = std::map<std::string, std::vector<std::shared_ptr<RewardData>>>;
    using Claimed = std::map<std::string, std::vector<std::int32_t>>;

    ThresholdRewards(const Table& table, Claimed& claimed) : table_(table), claimed_(claimed) {}

    std::shared_ptr<const RewardData> line(RewardKey key) const;  // null when there is no such reward
    bool isClaimed(RewardKey key) const;
    void claim(RewardKey key);

    // Reached and not claimed, the lowest threshold first.
    std::vector<RewardKey> due(std::int32_t progress) const;
    // A row for each reward that isn't claimed; those out of reach show the progress.
    std::vector<BonusUiData> readBonusUiData(std::int32_t progress) const;

  private:
    const Table& table_;
    Claimed& claimed_;
};

}  // namespace talvek
