/*
 * Answers questions from the decompose tables: scrolls have a map of their own, and an empty
 * quality list lets no hero through.
 */
#include "talvek/decompose/decompose_data.h"

#include <algorithm>

#include "talvek/core/util/look_up.h"

namespace talvek {

std::shared_ptr<const DecomposeData> DecomposeManager::readDecomposeEquipScrollData(
    const std::string& scrollId) const {
    return lookUp(mapEquipScrollData, scrollId);
}

bool DecomposeManager::allowsQuality(int32_t quality) const {
    return std::ranges::find(decomposeCardQualityList, quality) != decomposeCardQualityList.end();
}

}  // namespace talvek
