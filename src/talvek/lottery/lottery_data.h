#pragma once

#include "talvek/monster/monster_data.h"

// Card draws. The server draws; the client shows prices and chances.
namespace talvek {

struct LotteryData : Record {
    int32_t type = 1;
    std::string rewardId;
    int32_t level = 0;
    int32_t strength = 0;
    int32_t amount = 0;
    TALVEK_RECORD(LotteryData, Record, "talvek.lottery.LotteryData", type, rewardId, level, strength, amount)
};

struct LotteryRandomLibrary : DesignData {
    std::shared_ptr<RandomBox> lotteryList;  // of LotteryData
    TALVEK_RECORD(LotteryRandomLibrary, DesignData, "talvek.lottery.LotteryRandomLibrary", lotteryList)
};

struct LotteryFixedLibrary : DesignData {
    bool total = false;
    std::shared_ptr<RandomBox> lotteryList;
    TALVEK_RECORD(LotteryFixedLibrary, DesignData, "talvek.lottery.LotteryFixedLibrary", total, lotteryList)
};

struct LotteryAllianceReference : Record {
    int32_t alliance = 0;
    std::string lotteryLibraryId;
    TALVEK_RECORD(LotteryAllianceReference, Record, "talvek.lottery.LotteryAllianceReference", alliance,
                  lotteryLibraryId)
};

struct LotteryTypeData : DesignData {
    int32_t type = 1;  // 1 for loyalty, 2 and 3 for gold
    std::string name;
    std::string description;
    int32_t consumeOnce = 0;
    int32_t consumeMany = 0;  // for ten
    std::string normalLibraryID;
    std::string purpleCardLibraryID;
    std::vector<std::string> fixedLibraryIdList;
    std::map<std::string, Value> purpleCardRateMap;
    std::map<std::string, int32_t> uiPurpleCardRateMap;  // shown in per cent, by the number of the next draw

    int32_t readTotalConsumeAmount(int32_t count) const { return count == 1 ? consumeOnce : consumeMany; }
    bool costsLoyalty() const;
    std::int32_t readPurpleCardRate(std::int32_t drawsSoFar) const;  // of the next draw

    TALVEK_RECORD(LotteryTypeData, DesignData, "talvek.lottery.LotteryTypeData", type, name, description,
                  consumeOnce, consumeMany, normalLibraryID, purpleCardLibraryID, fixedLibraryIdList,
                  purpleCardRateMap, uiPurpleCardRateMap)
};

struct LotteryManager : DataManager<LotteryManager, LotteryTypeData> {
    std::map<std::string, std::shared_ptr<LotteryRandomLibrary>> randomLibraryMap;
    std::map<std::string, std::shared_ptr<LotteryFixedLibrary>> fixedLibraryMap;
    std::map<std::string, Value> firstLotteryLibraryMap;

    std::shared_ptr<const LotteryTypeData> readLotteryTypeDataByType(int32_t type) const;
    std::shared_ptr<const LotteryTypeData> readLotteryTypeDataByID(const std::string& id) const;
    // A new reward line; null when the library has no such card. Library types are those of Constant.
    std::shared_ptr<RewardData> readRewardData(int32_t libraryType, const std::string& libraryId,
                                               std::string_view rewardId, int32_t rewardType) const;

    TALVEK_RECORD(LotteryManager, DataManager, "talvek.lottery.LotteryManager", randomLibraryMap,
                  fixedLibraryMap, firstLotteryLibraryMap)
};

}  // namespace talvek
