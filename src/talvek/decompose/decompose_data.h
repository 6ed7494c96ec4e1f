#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/monster/monster_data.h"

namespace talvek {

// What taking apart one hero without stars, or one scroll, yields. Lists show the first line.
struct DecomposeData : DesignData {
    std::vector<std::shared_ptr<RewardData>> decomPoseData;
    TALVEK_RECORD(DecomposeData, DesignData, "talvek.decompose.DecomposeData", decomPoseData)
};

// Heroes stand in `mapDesignData`. A hero with stars needs no record: he falls apart into plain copies of
// himself.
struct DecomposeManager : DataManager<DecomposeManager, DecomposeData> {
    std::map<std::string, std::shared_ptr<DecomposeData>> mapEquipScrollData;
    std::vector<int32_t> decomposeCardQualityList;         // of the heroes that may be taken apart
    std::map<std::string, int32_t> strengthDecomposeCard;  // copies, by stars

    std::shared_ptr<const DecomposeData> readDecomposeData(std::string_view heroDataId) const {
        return readDesignData(heroDataId);
    }
    std::shared_ptr<const DecomposeData> readDecomposeEquipScrollData(const std::string& scrollId) const;
    bool allowsQuality(int32_t quality) const;

    TALVEK_RECORD(DecomposeManager, DataManager, "talvek.decompose.DecomposeManager", mapEquipScrollData,
                  decomposeCardQualityList, strengthDecomposeCard)
};

}  // namespace talvek
