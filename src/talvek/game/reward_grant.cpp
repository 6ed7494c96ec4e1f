/*
 * Hands rewards to the player and records what really reached him. Each add() reduces its record
 * to a design line, a count and uuids for grant(), the one place that changes the user and
 * `lines_`. Records that can't be read end in skip(). Since totals() sums up `lines_` as it
 * stands, it belongs after the last add().
 */
#include "talvek/game/reward_grant.h"

#include <algorithm>

#include "talvek/game/constant.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/records.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

bool ownsCard(const User& user, std::int32_t type, const std::string& uuid) {
    if (type == Constant::CARD_TYPE_HERO) return user.readHeroOrGuard(uuid) != nullptr;
    if (type == Constant::CARD_TYPE_EQUIP) return user.readEquip(uuid) != nullptr;
    // Any other type is looked up as a book, so this may be asked only about cards.
    return user.readArtOfWarBook(uuid) != nullptr;
}

}  // namespace

bool RewardGrant::add(const SRewardInfo* info) {
    if (!info) return skip("an absent record");
    const auto line = info->getRewardData();
    if (!line) return skip("the unknown reward " + info->rewardDataId);
    const auto uuids = info->uidList.empty() ? std::vector{info->rewardUUID} : info->uidList;
    // Cards go by their uuids, not by the count. A hero with one uuid and a count of 0 is granted
    // once under `isCard`, and not at all under `isNothing`.
    const bool isCounted =
        !Constant::comesAsCards(line->type) || (info->count <= 0 && zeroCount_ == ZeroCount::isNothing);
    return grant(line, isCounted ? info->count : std::int32_t(uuids.size()), uuids);
}

bool RewardGrant::add(const Line& line, const std::vector<std::string>& uuids) {
    return line ? grant(line, line->amountMax, uuids) : skip("an unknown line");
}

bool RewardGrant::add(const Line& line, const SUserRewardInfo* info) {
    if (!line || !info) return skip("an unknown line");
    const auto entries = std::int32_t(info->uuidlist.size());
    // An amount of 50 with three entries gives 150. The product is formed as a double, so it can't
    // overflow an integer.
    return grant(line,
                 Constant::comesAsCards(line->type) ? entries : toInteger(double(info->amount) * entries),
                 info->uuidlist, info);
}

bool RewardGrant::grant(const Line& line, std::int32_t count, const std::vector<std::string>& uuids,
                        const SUserRewardInfo* info) {
    User& user = User::instance();
    std::int32_t granted = 0;
    if (Constant::comesAsCards(line->type)) {
        for (const std::string& uuid : uuids) {
            if (granted >= count) break;
            // This also catches repeats within one list: of "a", "a" and an empty uuid only the
            // first is granted, and 1 of 3 is logged.
            if (uuid.empty() || ownsCard(user, line->type, uuid)) continue;
            user.addRewardData(*line, 1, uuid, info);
            // Counted only if the card has really arrived with the user.
            if (ownsCard(user, line->type, uuid)) ++granted;
        }
    } else if (count > 0) {
        user.addRewardData(*line, count, {});
        granted = count;
    }
    if (granted != count || granted == 0)
        Utility::debug(*this, "Granted: " + std::to_string(granted) + " of " + std::to_string(count) + " " +
                                  line->rewardID);
    if (granted == 0) return false;
    // A copy, because the amounts set below must not change the shared design line.
    lines_.push_back(std::make_shared<RewardData>(*line));
    lines_.back()->amountMin = lines_.back()->amountMax = granted;
    return true;
}

bool RewardGrant::skip(const std::string& what) const {
    Utility::warn(*this, "Not granted: " + what);
    return false;
}

RewardGrant::Lines RewardGrant::totals() const {
    Lines totals;
    for (const auto& line : lines_) {
        const auto same = std::ranges::find_if(totals, [&](const auto& total) {
            return total->type == line->type && total->rewardID == line->rewardID &&
                   total->level == line->level;
        });
        if (same == totals.end()) {
            // Copied again, so that adding up leaves the amounts in `lines_` as they were.
            totals.push_back(std::make_shared<RewardData>(*line));
        } else {
            (*same)->amountMin = (*same)->amountMax = toInteger(double((*same)->amountMax) + line->amountMax);
        }
    }
    return totals;
}

}  // namespace talvek
