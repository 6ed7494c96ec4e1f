/*
 * Looks up events, morale steps and prices in the design data, and derives from the steps the last
 * number, the highest buff and the cash that fills a buff up. Steps are keyed by numbers written
 * as text, so the map's order isn't the numeric one.
 */
#include "talvek/pvp/lastblood/last_blood_data.h"

#include <algorithm>
#include <charconv>

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/number_text.h"

namespace talvek {

std::shared_ptr<const LastBloodData> LastBloodManager::readDesignData(const std::string& dataId) const {
    return lookUp(mapDesignData, dataId);
}

std::shared_ptr<const LastBloodData> LastBloodManager::readFirstEvent() const {
    return mapDesignData.empty() ? nullptr : mapDesignData.begin()->second;
}

std::shared_ptr<const LastBloodBuffData> LastBloodManager::readBuffData(int32_t times) const {
    return lookUp(mapBuff, times);
}

// Reads every key, because as text "10" sorts before "9" and the map's last entry needn't be the
// highest step. A key that doesn't start with a number counts as 0.
int32_t LastBloodManager::maxMoraleUpTimes() const {
    int32_t last = 0;
    for (const auto& [key, step] : mapBuff) {
        int32_t number = 0;
        std::from_chars(key.data(), key.data() + key.size(), number);
        last = std::max(last, number);
    }
    return boundedCount(last);
}

double LastBloodManager::readMaxBuff() const {
    double sum = 0;
    for (const auto& [key, step] : mapBuff) sum += step ? step->maxBuff : 0;
    return sum;
}

int32_t LastBloodManager::readFillCost(double buffTotal) const {
    // With a buffCost of 2, a maximum of 0.75 and a total of 0.25 this gives 100. A total above
    // the maximum costs 0.
    const int64_t cost = cutToWhole(100.0 * buffCost * (readMaxBuff() - buffTotal));
    return int32_t(std::clamp<int64_t>(cost, 0, INT32_MAX));
}

int32_t LastBloodManager::getPurchaseCost(int32_t times) const {
    return std::max(lookUp(timeCost, times), 0);
}

}  // namespace talvek
