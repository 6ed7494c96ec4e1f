/*
 * Works out the number, name and hero card of a ranking row. RankTies remembers the last score and
 * rank between calls, so each list needs a fresh one.
 */
#include "talvek/pvp/ranking_entries.h"

#include <algorithm>

#include "talvek/core/util/bounded.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/records.h"
#include "talvek/user/user.h"

namespace talvek {

std::int32_t RankTies::rankOf(double score, std::int64_t place) {
    if (score < score_) rank_ = std::int32_t(std::clamp<std::int64_t>(place, 0, INT32_MAX));
    score_ = score;
    return rank_;
}

void fillRankingRow(RankingUiData& row, const std::string& userId, const std::string& userName,
                    const SHeroInfo* leader) {
    row.id = userId;
    row.name = userName;
    row.isMe = userId == User::instance().id;
    if (!leader) return;
    Hero hero;
    hero.initByMsgData(*leader);
    if (!hero.readDesignData()) return Utility::warn(row, "A ranked leader is unknown: " + leader->dataId);
    row.card = hero.readShareCardData();
}

std::int32_t rankNumberOf(std::int32_t index) {
    // Widened before the addition, because the largest 32-bit index plus one would overflow.
    // cappedAmount then brings it back into range.
    return cappedAmount(std::int64_t{index} + 1);
}

}  // namespace talvek
