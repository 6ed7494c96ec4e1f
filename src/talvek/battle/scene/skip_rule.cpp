/*
 * Builds the rule for skipping from the VIP settings and the level of the player logged in.
 */
#include "talvek/battle/scene/skip_rule.h"

#include "talvek/user/user.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

SkipRule SkipRule::ofPlayer() {
    const auto& vip = VipManager::instance();
    return {vip.showSkipButten, User::instance().vipLevel >= vip.openSkipBattleVipLevel,
            vip.openSkipBattleVipLevel};
}

}  // namespace talvek
