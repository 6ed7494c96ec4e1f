#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "stage/callback.h"

namespace talvek {

class RewardGrant;
struct RewardData;
struct SUserRewardInfo;

// Small things that many features do in the same way.
class GameUtil {
  public:
    using Callback = stage::Callback<void()>;

    // A dialog with what the player has got: the amounts of the design data, or those that the server gave.
    static void showRewardResult(const std::vector<std::shared_ptr<RewardData>>& rewards,
                                 const std::string& title, const std::string& text = {},
                                 Callback yesCallBack = {}, Callback noCallBack = {});
    // The totals of what was granted; no dialog when that is nothing.
    static void showRewardResult(const RewardGrant& grant, const std::string& title,
                                 const std::string& text = {});
    // `infos` goes with `rewards`, entry by entry.
    static void showRewardInfoResult(const std::vector<std::shared_ptr<RewardData>>& rewards,
                                     const std::vector<std::shared_ptr<SUserRewardInfo>>& infos,
                                     const std::string& title, const std::string& text = {});

    // Whether more than `interval` milliseconds have passed since the last time, which then becomes now. A
    // last time below 0 was never.
    static bool checkTime(double& timeLast, double interval);

    // The folder of clips that have words in them: "chs", "cht" or "en".
    static std::string language();
    // The file of a page with words, such as "misc/en/manual.clip" for "misc" and "manual". A language's
    // "default" page stands in for a missing one, and the English pages for a language that has neither.
    static std::string pageFile(const std::string& folder, const std::string& name);
    static std::string readQualityColorText(std::int32_t quality);
};

}  // namespace talvek
