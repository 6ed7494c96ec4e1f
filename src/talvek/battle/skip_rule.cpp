/*
 * Fills the skip rule from the VIP settings and the player's levels; both limits are inclusive, so
 * level 8 is the first with a button.
 */
#include "talvek/battle/skip_rule.h"

#include "talvek/user/user.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

SkipRule SkipRule::ofPlayer() {
    constexpr int32_t leastLevel = 8;
    const auto& vip = VipManager::instance();
    const auto& user = User::instance();
    return {.skipAniRound = vip.showSkipButten,
            .skipAniEnabled = user.vipLevel >= vip.openSkipBattleVipLevel,
            .skipAniLevel = vip.openSkipBattleVipLevel,
            .isOffered = user.level >= leastLevel};
}

}  // namespace talvek
