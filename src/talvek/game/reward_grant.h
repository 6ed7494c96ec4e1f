#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace talvek {

struct RewardData;
struct SRewardInfo;
struct SUserRewardInfo;

// Gives the player the rewards of one answer, and remembers what he really got, for one dialog or a reveal.
// Heroes, equipment and books come one for each uuid; everything else comes by count. A line that is absent,
// unknown or without an amount is logged and skipped, and so is a card without a uuid of its own.
//
//     RewardGrant grant;
//     grant.addAll(answer.cardRewardList);                                        // the server's records
//     for (const auto& info : answer.rewards) grant.add(designLine(*info), info->uuidList);  // design lines
//     GameUtil::showRewardResult(grant, title);
class RewardGrant {
  public:
    // What a card with a uuid and a count of 0 means in the server's records.
    enum class ZeroCount { isCard, isNothing };
    explicit RewardGrant(ZeroCount zeroCount = ZeroCount::isCard) : zeroCount_(zeroCount) {}

    using Line = std::shared_ptr<const RewardData>;
    using Lines = std::vector<std::shared_ptr<RewardData>>;

    // Each returns false when the player got nothing.
    bool add(const SRewardInfo* info);
    bool add(const Line& line, const std::vector<std::string>& uuids);  // the line's `amountMax`
    // For each entry of `uuidlist`: a card, or the server's amount of anything else.
    bool add(const Line& line, const SUserRewardInfo* info);
    template <class Info>
    void addAll(const std::vector<std::shared_ptr<Info>>& infos) {
        for (const auto& info : infos) add(info.get());
    }

    // What was granted, line by line, with the amount in `amountMax`.
    const Lines& lines() const { return lines_; }
    // The same with equal things added up, in the order in which they first came.
    Lines totals() const;

  private:
    bool grant(const Line& line, std::int32_t count, const std::vector<std::string>& uuids,
               const SUserRewardInfo* info = nullptr);
    bool skip(const std::string& what) const;

    ZeroCount zeroCount_;
    Lines lines_;
};

}  // namespace talvek
