#pragma once

#include <optional>

#include "talvek/monster/monster_data.h"

// The bonus centre: goals that a player reaches, each with one or more reward lines that are claimed one by
// one. A bonus doesn't know its type code; it is the one under which BonusManager lists it.
namespace talvek {

struct BonusBasicData;
struct BonusContentData;
struct BonusUiData;
struct HeroData;
struct InpourBonusUiData;

// A reward line as it stands in a list, with the progress at the time when the list was made.
struct BonusIntegrateData {
    int32_t type;
    std::shared_ptr<const BonusBasicData> bonusData;
    std::shared_ptr<const BonusContentData> bonusContentData;
    int32_t conditionCompleted;
    int32_t conditionMax;

    bool isCompleted() const { return conditionCompleted >= conditionMax; }
};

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

    std::shared_ptr<const BonusRewardData> readAllianceReward(int32_t kingdom) const;
    struct Currency {
        int32_t type = 0, amount = 0;
    };
    Currency readCurrency() const;  // its type is 0 for a card
    int32_t readRewardType() const { return readCurrency().type; }
    // Empty when the player's kingdom gets nothing.
    std::optional<BonusUiData> readBonusUiData(int32_t bonusType, const BonusBasicData& bonus) const;

    TALVEK_RECORD(BonusContentData, Record, "talvek.bonus.BonusContentData", id, description, cash, energy,
                  money, allianceReward)
};

// A goal, and how far the player has come with it. What counts is the player's state now.
struct BonusBasicData : DesignData {
    std::string bonusName;
    std::vector<std::shared_ptr<BonusContentData>> bonus;

    virtual bool conditionCheck() const { return false; }
    virtual int32_t readConditionRate(int32_t) const { return -1; }  // listed under that type
    virtual int32_t readConditionRateMax() const { return -1; }

    TALVEK_RECORD(BonusBasicData, DesignData, "talvek.bonus.BonusBasicData", bonusName, bonus)
};

// Adds all lines of a bonus, or those that the player hasn't received; false when all have been.
void addItemToDataList(int32_t bonusType, const std::shared_ptr<const BonusBasicData>& bonus,
                       std::vector<BonusIntegrateData>& dataList);
bool integrateUnReceived(int32_t bonusType, const std::shared_ptr<const BonusBasicData>& bonus,
                         std::vector<BonusIntegrateData>& dataList);

// For having logged in so many times.
struct BonusLoginData : BonusBasicData {
    int32_t loginTimes = 0;

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return loginTimes; }

    TALVEK_RECORD(BonusLoginData, BonusBasicData, "talvek.bonus.BonusLoginData", loginTimes)
};

struct BonusLevelData : BonusBasicData {
    int32_t level = 0;

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return level; }

    TALVEK_RECORD(BonusLevelData, BonusBasicData, "talvek.bonus.BonusLevelData", level)
};

// For completing a chapter.
struct BonusInstanceData : BonusBasicData {
    std::string instanceID;  // of the chapter

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return 1; }

    TALVEK_RECORD(BonusInstanceData, BonusBasicData, "talvek.bonus.BonusInstanceData", instanceID)
};

struct BonusGetHeroData : BonusBasicData {
    int32_t quality = 0;

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return 1; }

    TALVEK_RECORD(BonusGetHeroData, BonusBasicData, "talvek.bonus.BonusGetHeroData", quality)
};

// For heroes of some quality in the lineup.
struct BonusBattleHeroData : BonusBasicData {
    int32_t count = 0;
    int32_t quality = 0;

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return count; }

    TALVEK_RECORD(BonusBattleHeroData, BonusBasicData, "talvek.bonus.BonusBattleHeroData", count, quality)
};

// For having bought that much gold in all; 0 for the first purchase.
struct BonusInpourData : BonusBasicData {
    int32_t cash = 0;

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return cash == 0 ? 1 : cash; }
    InpourBonusUiData readInpourBonusUiData() const;

    TALVEK_RECORD(BonusInpourData, BonusBasicData, "talvek.bonus.BonusInpourData", cash)
};

// Every day while a month card is valid.
struct BonusMonthlyInpourData : BonusBasicData {
    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return 1; }
    int32_t readDayGetCash() const;

    TALVEK_RECORD(BonusMonthlyInpourData, BonusBasicData, "talvek.bonus.BonusMonthlyInpourData")
};

// For drawing cards with gold.
struct BonusCashLotteryData : BonusBasicData {
    int32_t lotteryTimes = 0;

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return lotteryTimes; }

    TALVEK_RECORD(BonusCashLotteryData, BonusBasicData, "talvek.bonus.BonusCashLotteryData", lotteryTimes)
};

// The time in which one game server has such bonuses.
struct BonusCashLotteryContainer : Record {
    std::string serverId;
    std::string startDate;  // "2014-06-01"
    std::string startTime;  // "10:00"
    double duration = 0;    // minutes
    std::vector<std::shared_ptr<BonusCashLotteryData>> bonusList;

    bool isOpen(double serverTime) const;

    TALVEK_RECORD(BonusCashLotteryContainer, Record, "talvek.bonus.BonusCashLotteryContainer", serverId,
                  startDate, startTime, duration, bonusList)
};

// For having come to a channel of the game in its first time.
struct BonusPlatformFirstLoginData : BonusBasicData {
    std::string platformType;
    std::string startTime;  // "2014-06-01 10:00:00"
    std::string endTime;

    bool holdsFor(const std::map<std::string, double>& firstLoginByPlatform) const;
    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return 1; }

    TALVEK_RECORD(BonusPlatformFirstLoginData, BonusBasicData, "talvek.bonus.BonusPlatformFirstLoginData",
                  platformType, startTime, endTime)
};

// For a review in the store.
struct BonusReviewData : BonusBasicData {
    std::string platformType;
    std::string url;
    int32_t delay = 30;                   // seconds that a review takes
    std::vector<std::string> reviewWord;  // texts to choose from, with "{name}" and "{gamerTag}"

    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return 1; }

    TALVEK_RECORD(BonusReviewData, BonusBasicData, "talvek.bonus.BonusReviewData", platformType, url, delay,
                  reviewWord)
};

// Every day while a legend box is valid.
struct BonusLegendBoxData : BonusBasicData {
    bool conditionCheck() const override;
    int32_t readConditionRate(int32_t bonusType) const override;
    int32_t readConditionRateMax() const override { return 1; }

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

    using Bonuses = std::vector<std::shared_ptr<const BonusBasicData>>;
    // The bonuses of a type that are on offer to the player now, by their ids.
    Bonuses readSorted(int32_t bonusType) const;
    // Empty while that server offers no such bonuses.
    std::map<std::string, std::shared_ptr<BonusCashLotteryData>> readCashLotteryBonuses(
        const std::string& serverId, double serverTime) const;
    // All of the type to which that one belongs; nothing for types whose bonuses don't follow each other.
    Bonuses readMapByBonusID(const std::string& id) const;
    std::shared_ptr<const BonusMonthlyInpourData> getMonthlyInpourBonus() const;
    std::shared_ptr<const BonusLegendBoxData> getLegendBoxBonus() const;
    std::shared_ptr<const BonusReviewData> getCurrentReviewRewards() const;  // of this channel

    static bool countsForBonuses(const HeroData& hero);  // cards made to be used up don't
    // How many such heroes of each quality the player has, or has in the lineup.
    using QualityCounts = std::map<int32_t, int32_t>;
    static QualityCounts addUpGotHeroQuality();
    static QualityCounts addUpBattleHeroQuality();

    TALVEK_RECORD(BonusManager, DataManager, "talvek.bonus.BonusManager", mapLevelBonus, mapInstBonus,
                  mapHeroInstBonus, mapGetHeroBonus, mapBattleHeroBonus, mapInpourBonus,
                  mapMonthlyInpourBonus, mapCashLotteryBonus, mapPlatformFirstLoginBonus, mapReviewBonus,
                  mapLegendBoxBonus)
};

}  // namespace talvek
