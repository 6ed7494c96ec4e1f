/*
 * Finds the hour at which a part of the player's day begins anew, from the campaign, rank and VIP
 * managers or the player's own rules. Where options or rules are null, the hour is 0.
 */
#include "talvek/user/day_hours.h"

#include "talvek/battle/instance_data.h"
#include "talvek/rank/rank_data.h"
#include "talvek/user/user_data.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

int hourOf(Daily part, const UserData* rules) {
    switch (part) {
        case Daily::game: {
            const auto& option = InstanceManager::instance().option;
            return option ? option->resetHour : 0;
        }
        case Daily::office: {
            const auto& options = RankManager::instance().options;
            return options ? options->resetTimeHour : 0;
        }
        case Daily::energy:
            return rules ? rules->energyBuyResetTime : 0;
        case Daily::vipShop:
            return VipManager::instance().resetTime;
        case Daily::sweeps:
            return VipManager::instance().resetSweepData;
        case Daily::midnight:
            return 0;
    }
    // Reached only by a value outside the enum, since each part has its case.
    return 0;
}

}  // namespace talvek
