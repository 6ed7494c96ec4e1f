/*
 * Takes the server's store figures over into the player's record, the four purchase counts through
 * boundedCount and the time of the last energy purchase as it comes.
 */
#include "talvek/store/store_dynamic_data.h"

#include "talvek/core/util/bounded.h"
#include "talvek/msg/player_state.h"

namespace talvek {

void StoreDynamicData::initByMsgInfo(const SStoreInfo& info) {
    buyHeroBagTimes = boundedCount(info.buyHeroBagTimes);
    buyEquipBagTimes = boundedCount(info.buyEquipBagTimes);
    buyEnergyTimes = boundedCount(info.buyEnergyTimes);
    lastBuyEnergyTime = info.lastBuyEnergyTime;
    buyArtOfWarBagTimes = boundedCount(info.buyArtOfWarBagTimes);
}

}  // namespace talvek
