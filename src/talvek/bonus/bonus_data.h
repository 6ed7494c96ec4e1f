#pragma once

#include "talvek/monster/monster_data.h"

// The bonus centre: goals that a player reaches, each with one or more reward lines that are claimed one by
// one. A bonus doesn't know its type code; it is the one under which BonusManager lists it.
namespace talvek {

// A reward for the players of one kingdom.
struct BonusRewardData : RewardData {
    TALVEK_RECORD(BonusRewardData, RewardData, "talvek.bonus.BonusRewardData")
};

// A reward line: one of cash, energy, money, or a card for each kingdom.
struct BonusContentData : Record {
    std::string id;
    std::string description;
    int32_t cash = -1;
    int32_t energy = -1;
    int32_t money = -1;
    std::map<std::string, std::shared_ptr<BonusRewardData>> allianceReward;  // 5 for all other kingdoms
    TALVEK_RECORD(BonusContentData, Record, "talvek.bonus.BonusContentData", id, description, cash, energy,
                  money, allianceReward)
};

struct BonusBasicData : DesignData {
    std::string bonusName;
    std::vector<std::shared_ptr<BonusContentData>> bonus;
    TALVEK_RECORD(BonusBasicData, DesignData, "talvek.bonus.BonusBasicData", bonusName, bonus)
};

// For having logged in so many times.
struct BonusLoginData : BonusBasicData {
    int32_t loginTimes = 0;
    TALVEK_RECORD(BonusLoginData, BonusBasicData, "talvek.bonus.BonusLoginData", loginTimes)
};

struct BonusLevelData : BonusBasicData {
    int32_t level = 0;
    TALVEK_RECORD(BonusLevelData, BonusBasicData, "talvek.bonus.BonusLevelData", level)
};

// For completing a chapter.
struct BonusInstanceData : BonusBasicData {
    std::string instanceID;  // of the chapter
    TALVEK_RECORD(BonusInstanceData, BonusBasicData, "talvek.bonus.BonusInstanceData", instanceID)
};

struct BonusGetHeroData : BonusBasicData {
    int32_t quality = 0;
    TALVEK_RECORD(BonusGetHeroData, BonusBasicData, "talvek.bonus.BonusGetHeroData", quality)
};

// For heroes of some quality in the lineup.
struct BonusBattleHeroData : BonusBasicData {
    int32_t count = 0;
    int32_t quality = 0;
    TALVEK_RECORD(BonusBattleHeroData, BonusBasicData, "talvek.bonus.BonusBattleHeroData", count, quality)
};

// For having bought that much gold in all; 0 for the first purchase.
struct BonusInpourData : BonusBasicData {
    int32_t cash = 0;
    TALVEK_RECORD(BonusInpourData, BonusBasicData, "talvek.bonus.BonusInpourData", cash)
};

// Every day while a month card is valid.
struct BonusMonthlyInpourData : BonusBasicData {
    TALVEK_RECORD(BonusMonthlyInpourData, BonusBasicData, "talvek.bonus.BonusMonthlyInpourData")
};

// For drawing cards with gold.
struct BonusCashLotteryData : BonusBasicData {
    int32_t lotteryTimes = 0;
    TALVEK_RECORD(BonusCashLotteryData, BonusBasicData, "talvek.bonus.BonusCashLotteryData", lotteryTimes)
};

// The time in which one game server has such bonuses.
struct BonusCashLotteryContainer : Record {
    std::string serverId;
    std::string startDate;  // "2014-06-01"
    std::string startTime;  // "10:00"
    double duration = 0;    // minutes
    std::vector<std::shared_ptr<BonusCashLotteryData>> bonusList;

    bool isOpen() const;

    TALVEK_RECORD(BonusCashLotteryContainer, Record, "talvek.bonus.BonusCashLotteryContainer", serverId,
                  startDate, startTime, duration, bonusList)
};

// For having come to a channel of the game in its first time.
struct BonusPlatformFirstLoginData : BonusBasicData {
    std::string platformType;
    std::string startTime;  // "2014-06-01 10:00:00"
    std::string endTime;
    TALVEK_RECORD(BonusPlatformFirstLoginData, BonusBasicData, "talvek.bonus.BonusPlatformFirstLoginData",
                  platformType, startTime, endTime)
};

// For a review in the store.
struct BonusReviewData : BonusBasicData {
    std::string platformType;
    std::string url;
    int32_t delay = 30;                   // seconds that a review takes
    std::vector<std::string> reviewWord;  // texts to choose from, with "{name}" and "{gamerTag}"
    TALVEK_RECORD(BonusReviewData, BonusBasicData, "talvek.bonus.BonusReviewData", platformType, url, delay,
                  reviewWord)
};

// Every day while a legend box is valid.
struct BonusLegendBoxData : BonusBasicData {
    TALVEK_RECORD(BonusLegendBoxData, BonusBasicData, "talvek.bonus.BonusLegendBoxData")
};

// The login bonuses stand in `mapDesignData`.
struct BonusManager : DataManager<BonusManager, BonusLoginData> {
    enum BonusType : int32_t {
        BONUS_TYPE_LOGIN = 1,
        BONUS_TYPE_LEVEL = 2,
        BONUS_TYPE_INST = 3,
        BONUS_TYPE_HERO_INST = 4,
        BONUS_TYPE_GET_HERO = 5,
        BONUS_TYPE_BATTLE_HERO = 6,
        BONUS_TYPE_INPOUR = 7,
        BONUS_TYPE_MONTHLY_INPOUR = 8,
        BONUS_TYPE_CASH_LOTTERY = 9,
        BONUS_TYPE_PLATFORM_FIRST_LOGIN = 10,
        BONUS_TYPE_REVIEW_REWARDS = 11,
        BONUS_TYPE_LEGENDBOX = 12,
    };

    std::map<std::string, std::shared_ptr<BonusLevelData>> mapLevelBonus;
    std::map<std::string, std::shared_ptr<BonusInstanceData>> mapInstBonus;
    std::map<std::string, std::shared_ptr<BonusInstanceData>> mapHeroInstBonus;
    std::map<std::string, std::shared_ptr<BonusGetHeroData>> mapGetHeroBonus;
    std::map<std::string, std::shared_ptr<BonusBattleHeroData>> mapBattleHeroBonus;
    std::map<std::string, std::shared_ptr<BonusInpourData>> mapInpourBonus;
    std::map<std::string, std::shared_ptr<BonusMonthlyInpourData>> mapMonthlyInpourBonus;   // one
    std::map<std::string, std::shared_ptr<BonusCashLotteryContainer>> mapCashLotteryBonus;  // by server
    std::map<std::string, std::shared_ptr<BonusPlatformFirstLoginData>> mapPlatformFirstLoginBonus;
    std::map<std::string, std::shared_ptr<BonusReviewData>> mapReviewBonus;
    std::map<std::string, std::shared_ptr<BonusLegendBoxData>> mapLegendBoxBonus;  // one

    TALVEK_RECORD(BonusManager, DataManager, "talvek.bonus.BonusManager", mapLevelBonus, mapInstBonus,
                  mapHeroInstBonus, mapGetHeroBonus, mapBattleHeroBonus, mapInpourBonus,
                  mapMonthlyInpourBonus, mapCashLotteryBonus, mapPlatformFirstLoginBonus, mapReviewBonus,
                  mapLegendBoxBonus)
};

}  // namespace talvek
