#pragma once

#include <optional>

#include "talvek/msg/records.h"

// The whole state of a player as the server sends it at login, with the records that single features keep in
// it. Times are milliseconds of the server's clock, 0 for never.
namespace talvek {

// A book of the art of war.
struct SUserArtOfWarBook : Record {
    std::string id;      // the book's uuid
    std::string dataId;  // its design data
    int32_t experience = 0;
    int32_t level = 0;
    TeamProperties teamProperties;
    TALVEK_RECORD(SUserArtOfWarBook, Record, "2030001", nullable(id), nullable(dataId), experience, level,
                  teamProperties)
};

// A slot of the mystery shop.
struct SShopSlotInfo : Record {
    std::string libraryId;
    std::string goodsId;
    bool purchased = false;
    int32_t uiPos = 0;  // where it stands on the screen
    TALVEK_RECORD(SShopSlotInfo, Record, "2009001", libraryId, goodsId, purchased, uiPos)
};

// The mystery shop as the player left it.
struct SUserRansomShopInfo : Record {
    bool newUser = true;
    int32_t shopFreeResetTimes = 0;
    int32_t shopCashResetTimes = 0;
    double lastFreeResetTime = 0;
    double lastCashResetTime = 0;
    std::vector<std::shared_ptr<SShopSlotInfo>> dataList;  // null for an empty slot

    void init(int32_t vipLevel);  // a day's full allowance

    TALVEK_RECORD(SUserRansomShopInfo, Record, "2009003", newUser, shopFreeResetTimes, shopCashResetTimes,
                  lastFreeResetTime, lastCashResetTime, dataList)
};

// What the player has bought with real money. A month card and a legend box run for 30 days.
struct SInpourInfo : Record {
    int32_t inpourCashTotal = 0;  // through ordinary top-ups
    int32_t monthCardCashTotal = 0;
    double lastMonthlyInpourTime = 0;
    double lastLegendBoxBuyTime = 0;
    // The running top-up and spending activities.
    int32_t activityInpourAmount = 0;
    int32_t activityConsumeAmount = 0;
    std::string currentInpourActivityID;
    std::string currentConsumeActivityID;
    std::vector<Value> consumeRewardRecord;
    std::vector<Value> inpourRewardRecord;
    TALVEK_RECORD(SInpourInfo, Record, "2011004", inpourCashTotal, monthCardCashTotal, lastMonthlyInpourTime,
                  lastLegendBoxBuyTime, activityInpourAmount, activityConsumeAmount, currentInpourActivityID,
                  currentConsumeActivityID, consumeRewardRecord, inpourRewardRecord)
};

// The bonus centre: which lines of each bonus the player has received.
struct SBonusLoginInfo : NetMessage {
    int32_t loginTimes = 0;
    std::map<std::string, std::vector<std::string>> receiveBonusIdList;
    std::map<std::string, int32_t> lotteryTimes;  // cash draws by type; empty leaves the client's counts
    SBonusLoginInfo() : NetMessage(MessageType::S_BONUS_LOGIN_INFO) {}
    TALVEK_RECORD(SBonusLoginInfo, NetMessage, "2013004", loginTimes, receiveBonusIdList, lotteryTimes)
};

// Purchases in the store, which grow dearer with their number.
struct SStoreInfo : NetMessage {
    int32_t buyHeroBagTimes = 0;
    int32_t buyEquipBagTimes = 0;
    int32_t buyEnergyTimes = 0;
    double lastBuyEnergyTime = 0;
    int32_t buyArtOfWarBagTimes = 0;
    SStoreInfo() : NetMessage(MessageType::S_STORE_INFO) {}
    TALVEK_RECORD(SStoreInfo, NetMessage, "2016001", buyHeroBagTimes, buyEquipBagTimes, buyEnergyTimes,
                  lastBuyEnergyTime, buyArtOfWarBagTimes)
};

// Rewards that the operators hand out: which lines of each the player has received.
struct SPremiumLoginInfo : Record {
    int32_t serverId = 0;
    std::map<std::string, std::vector<std::string>> receivePremiumIdList;
    TALVEK_RECORD(SPremiumLoginInfo, Record, "2022001", serverId, receivePremiumIdList)
};

// One formation: who stands in each of the five lineup slots, and with what. An empty text is an empty place.
struct SBattleArrayInfo : Record {
    std::vector<std::string> heroSlots;
    std::vector<std::vector<std::string>> equipSlots;  // each slot's helmet, armour and weapon, or nothing
    std::vector<std::string> artOfWarBookSlots;
    TALVEK_RECORD(SBattleArrayInfo, Record, "2035001", heroSlots, equipSlots, artOfWarBookSlots)
};

// How the player sweeps cleared instances, and which.
struct SUserBattleSweepOptionData : Record {
    bool isUseEnergyCard = false;
    bool isSellBatmanCard = false;  // sells the soldier cards won
    bool isBuyEnergy = false;
    bool isBuyExtraInstanceTime = false;
    std::map<std::string, std::vector<std::string>> instanceIds;  // by chapter
    TALVEK_RECORD(SUserBattleSweepOptionData, Record, "2038001", isUseEnergyCard, isSellBatmanCard,
                  isBuyEnergy, isBuyExtraInstanceTime, instanceIds)
};

// The player. Lineup slots count from 0; an empty text is an empty slot. The material maps give amounts by
// design id.
struct SUserInfo : Record {
    std::string dataId;  // the design data of the player's levels
    std::string id;
    std::string accountID;
    std::string nickname;
    int32_t alliance = 0;
    int32_t level = 0;
    int32_t experience = 0;  // within the level
    int32_t money = 0;
    int32_t cash = 0;
    int32_t energy = 0;
    int32_t energyRecTime = 0;  // seconds to the next energy point
    int32_t pvpPoint = 0;
    int32_t rank = 0;  // the official rank
    int32_t loyalty = 0;
    std::vector<std::shared_ptr<SHeroInfo>> allheros;
    std::vector<std::string> heroSlots;
    std::vector<std::vector<std::string>> equipSlots;  // each slot's helmet, armour and weapon
    // A campaign battle left unfinished, -1 for none.
    int32_t unfinishedChapterIdx = -1;
    int32_t unfinishedInstIdx = -1;
    int32_t lastInstType = -1;
    std::vector<std::shared_ptr<SInstanceGroupInfo>> allChapterList;   // the normal campaign
    std::vector<std::shared_ptr<SInstanceGroupInfo>> heroChapterList;  // the hero campaign
    std::map<std::string, std::shared_ptr<SEquipInfo>> equips;         // by uuid
    std::map<std::string, int32_t> heroMaterials;
    std::map<std::string, int32_t> skillMaterials;
    std::map<std::string, int32_t> equipScrollsMaterials;
    std::map<std::string, int32_t> heroFragments;
    std::map<std::string, int32_t> equipScrollFragments;
    std::map<std::string, int32_t> usableItems;  // treasure boxes and recovery items
    std::map<std::string, int32_t> items;
    std::vector<std::shared_ptr<SInstanceGroupInfo>> activityChapterList;  // the event campaign
    std::shared_ptr<SInpourInfo> inpourData;
    std::shared_ptr<SBonusLoginInfo> bonusData;
    double lastInstanceTime = 0;      // the daily reset of the tries
    std::string gamerTag;             // by which friends find the player
    std::optional<std::string> sign;  // empty for a player who shows the game's own text
    std::vector<std::string> handBookHero;
    int32_t patrolAmount = 0;  // free patrols since the daily reset
    int32_t patrolCashAmount = 0;
    double patrolLastTime = 0;
    double patrolCashLastTime = 0;
    double salaryLastTime = 0;
    std::string inviterId;                                      // the player who invited this one
    std::optional<std::vector<std::string>> inviteReceivedIds;  // without a list, the client keeps its own
    std::map<std::string, int32_t> inviteeUsers;                // levels of those whom the player invited
    int32_t curBattleArray = 0;
    int32_t newMailAmount = 0;
    int32_t lbWaveLeft = 0;  // last blood
    int32_t arenaAttackTimesLeft = 0;
    int32_t vipLevel = 0;
    std::map<std::string, int32_t> VipResidueTime;  // purchases of each VIP item since the last reset
    double vipLastBuyTime = 0;
    std::map<std::string, double> platformFirstLoginTime;  // by channel
    int32_t refreshReinforcementsTime = 0;
    double userRefreshTime = 0;
    std::shared_ptr<SUserBattleSweepOptionData> sweepData;
    int32_t sweepInstanceCount = 0;
    double userSweepInstTime = 0;
    int32_t cumulativeLoginDays = 0;
    int32_t achieveLoginRewardDays = 0;  // the last day whose login reward was claimed
    double userGetHolidayTime = 0;
    std::map<std::string, bool> uTempleInstanceStatus;  // cleared floors
    int32_t usedBattleTimes = 0;                        // runs through the temple
    int32_t usedResurgenceTimes = 0;
    int32_t boughtTempleBattleTimes = 0;
    std::map<std::string, bool> uTempleGetRewardStatus;
    std::vector<std::string> tHeroSlots;  // the temple's team
    double refreshTime = 0;               // of the temple's counts
    std::shared_ptr<SUserRansomShopInfo> randomShopData = std::make_shared<SUserRansomShopInfo>();
    std::vector<std::string> tacticalSlots;  // the hero in each battle position
    std::shared_ptr<SPremiumLoginInfo> premiumData = std::make_shared<SPremiumLoginInfo>();
    std::map<std::string, int32_t> lotteryTimes;
    std::shared_ptr<SStoreInfo> storeData = std::make_shared<SStoreInfo>();
    std::map<std::string, int32_t> guideStep;  // by tutorial
    std::map<std::string, std::shared_ptr<SUserArtOfWarBook>> userArtOfWarBooks;
    std::vector<std::string> equippedBooks;
    std::vector<bool> artOfWarMakes;                                 // the practice levels that are open
    std::vector<std::shared_ptr<SBattleArrayInfo>> battleArrayData;  // null for a formation not yet opened
    std::map<std::string, int32_t> userVipLevelInfo;  // 1 for each level whose reward was bought
    std::vector<std::string> reviewRewards;           // channels
    std::vector<std::string> userGetHolidayIds;
    TALVEK_RECORD(SUserInfo, Record, "2001001", nullable(dataId), nullable(id), nullable(accountID),
                  nullable(nickname), alliance, level, experience, money, cash, energy, energyRecTime,
                  pvpPoint, rank, loyalty, allheros, nullable(heroSlots), equipSlots, unfinishedChapterIdx,
                  unfinishedInstIdx, lastInstType, allChapterList, heroChapterList, equips, heroMaterials,
                  skillMaterials, equipScrollsMaterials, heroFragments, equipScrollFragments, usableItems,
                  items, activityChapterList, inpourData, bonusData, lastInstanceTime, nullable(gamerTag),
                  sign, handBookHero, patrolAmount, patrolCashAmount, patrolLastTime, patrolCashLastTime,
                  salaryLastTime, nullable(inviterId), inviteReceivedIds, inviteeUsers, curBattleArray,
                  newMailAmount, lbWaveLeft, arenaAttackTimesLeft, vipLevel, VipResidueTime, vipLastBuyTime,
                  platformFirstLoginTime, refreshReinforcementsTime, userRefreshTime, sweepData,
                  sweepInstanceCount, userSweepInstTime, cumulativeLoginDays, achieveLoginRewardDays,
                  userGetHolidayTime, uTempleInstanceStatus, usedBattleTimes, usedResurgenceTimes,
                  boughtTempleBattleTimes, uTempleGetRewardStatus, tHeroSlots, refreshTime, randomShopData,
                  nullable(tacticalSlots), premiumData, lotteryTimes, storeData, guideStep, userArtOfWarBooks,
                  equippedBooks, artOfWarMakes, battleArrayData, userVipLevelInfo, reviewRewards,
                  userGetHolidayIds)
};

// Another player's team, for the screen that shows it; arena, rankings, last blood and world boss answer with
// it. All lists are by lineup slot and may hold nothing for a slot.
struct SUserDetailBase : NetMessage {
    int32_t code = 0;  // 0 success, else an error of the feature that answers
    std::string userName;
    int32_t userLevel = 1;
    int32_t alliance = 2;
    int32_t officialRank = 0;
    std::vector<std::shared_ptr<SHeroInfo>> heroInfos;
    std::vector<std::vector<std::shared_ptr<SEquipInfo>>> equipInfos;  // helmet, armour and weapon
    std::vector<std::shared_ptr<SUserArtOfWarBook>> aowInfos;
    using NetMessage::NetMessage;
    TALVEK_RECORD(SUserDetailBase, NetMessage, "", code, nullable(userName), userLevel, alliance,
                  officialRank, heroInfos, equipInfos, aowInfos)
};

}  // namespace talvek
