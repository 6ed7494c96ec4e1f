#pragma once

#include <cstdint>

namespace talvek {

struct SStoreInfo;

// What the player has bought in the store, where each purchase of energy costs more than the last.
struct StoreDynamicData {
    std::int32_t buyHeroBagTimes = 0;
    std::int32_t buyEquipBagTimes = 0;
    std::int32_t buyEnergyTimes = 0;  // today
    double lastBuyEnergyTime = 0;
    std::int32_t buyArtOfWarBagTimes = 0;

    void initByMsgInfo(const SStoreInfo& info);
};

}  // namespace talvek
