/*
 * Replaces the player's sweep ticks and switches with those of a message.
 */
#include "talvek/battle/sweep/user_battle_sweep_option_data.h"

#include "talvek/msg/player_state.h"

namespace talvek {

void UserBattleSweepOptionData::initByMsg(const SUserBattleSweepOptionData& info) {
    instanceIds = info.instanceIds;
    // Each chapter left in the map has at least one ticked stage.
    std::erase_if(instanceIds, [](const auto& chapter) { return chapter.second.empty(); });
    isUseEnergyCard = info.isUseEnergyCard;
    isBuyEnergy = info.isBuyEnergy;
    isSellBatmanCard = info.isSellBatmanCard;
    isBuyExtraInstanceTime = info.isBuyExtraInstanceTime;
}

}  // namespace talvek
