/*
 * Answers questions about the design data of the draws: the currency, the chance to show, and the
 * draw or card behind a type or id. It keeps no state of its own and reads the maps of
 * `LotteryManager`.
 */
#include "talvek/lottery/lottery_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"

namespace talvek {

bool LotteryTypeData::costsLoyalty() const {
    return type == Constant::LOTTERY_CONSUME_TYPE_LOYALTY;
}

std::int32_t LotteryTypeData::readPurpleCardRate(std::int32_t drawsSoFar) const {
    // After 4 draws the key is "5". The sum is taken in 64 bits, so the largest count can't
    // overflow. A rate of 0 is treated as no entry and gives way to the one for the first draw.
    const std::int32_t rate = lookUp(uiPurpleCardRateMap, std::to_string(std::int64_t{drawsSoFar} + 1));
    return rate != 0 ? rate : lookUp(uiPurpleCardRateMap, std::string("1"));
}

std::shared_ptr<const LotteryTypeData> LotteryManager::readLotteryTypeDataByType(int32_t type) const {
    for (const auto& [id, lottery] : mapDesignData) {
        // If several draws share a type, the first one met wins.
        if (lottery && lottery->type == type) return lottery;
    }
    return nullptr;
}

std::shared_ptr<const LotteryTypeData> LotteryManager::readLotteryTypeDataByID(const std::string& id) const {
    return lookUp(mapDesignData, id);
}

std::shared_ptr<RewardData> LotteryManager::readRewardData(int32_t libraryType, const std::string& libraryId,
                                                           std::string_view rewardId,
                                                           int32_t rewardType) const {
    std::shared_ptr<RandomBox> box;
    if (libraryType == Constant::LOTTERY_LIBRARY_TYPE_RANDOM) {
        const auto& library = lookUp(randomLibraryMap, libraryId);
        if (library) box = library->lotteryList;
    } else if (libraryType == Constant::LOTTERY_LIBRARY_TYPE_FIXED) {
        const auto& library = lookUp(fixedLibraryMap, libraryId);
        if (library) box = library->lotteryList;
    }
    for (const auto& card : contentsOf<LotteryData>(box)) {
        // The id alone doesn't decide; the reward type has to match too.
        if (card->rewardId != rewardId || card->type != rewardType) continue;
        // A fresh object, so the caller may change it without touching the library. The card's
        // strength and amount are not carried over.
        auto reward = std::make_shared<RewardData>();
        reward->type = card->type;
        reward->rewardID = card->rewardId;
        reward->level = card->level;
        return reward;
    }
    return nullptr;
}

}  // namespace talvek
