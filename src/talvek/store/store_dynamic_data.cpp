#include "talvek/store/store_dynamic_data.h"

#include "talvek/msg/player_state.h"

namespace talvek {

void StoreDynamicData::initByMsgInfo(const SStoreInfo& info) {
    buyHeroBagTimes = info.buyHeroBagTimes;
    buyEquipBagTimes = info.buyEquipBagTimes;
    buyEnergyTimes = info.buyEnergyTimes;
    lastBuyEnergyTime = info.lastBuyEnergyTime;
    buyArtOfWarBagTimes = info.buyArtOfWarBagTimes;
}

}  // namespace talvek
