#pragma once

#include "talvek/monster/monster_data.h"

// VIP levels, which the server raises as a player buys gold, and what each of them allows.
namespace talvek {

struct VipShopGiftData : Record {
    std::string name;
    std::string describe;
    int32_t originalPrice = 0;
    int32_t practicalCost = 0;  // the price that is charged
    int32_t CanBuyTime = 0;     // a day, in the VIP shop
    std::shared_ptr<RewardData> reward;
    TALVEK_RECORD(VipShopGiftData, Record, "talvek.vip.VipShopGiftData", nullable(name), nullable(describe),
                  originalPrice, practicalCost, CanBuyTime, reward)
};

struct VipRankData : DesignData {
    std::string name;
    std::string discribe;  // the page that tells its privileges
    int32_t level = 0;
    int32_t totalCash = 0;
    std::shared_ptr<VipShopGiftData> giftData;  // to be bought once
    TALVEK_RECORD(VipRankData, DesignData, "talvek.vip.VipRankData", nullable(name), nullable(discribe),
                  level, totalCash, giftData)
};

// What other features allow a player of one VIP level on top.
struct VipAddPurchaseTimes : DesignData {
    int32_t lastBloodTime = 0;
    int32_t arenaTime = 0;
    int32_t prayTime = 0;  // paid refreshes of the mystery shop
    int32_t rankTime = 0;  // paid patrols
    int32_t sweepCount = 0;
    int32_t sweepExtraCost = 0;                   // cash for each sweep beyond them
    std::vector<int32_t> buytempleTimeConst;      // cash for the first temple run bought, the second …
    std::map<std::string, int32_t> instanceTime;  // bought tries, by group of campaign instances
    TALVEK_RECORD(VipAddPurchaseTimes, DesignData, "talvek.vip.VipAddPurchaseTimes", lastBloodTime, arenaTime,
                  prayTime, rankTime, sweepCount, sweepExtraCost, buytempleTimeConst, instanceTime)
};

struct VipManager : DataManager<VipManager, VipRankData> {
    int32_t resetTime = 0;  // hours of the day
    int32_t openRefreshReinforcement = 1;
    int32_t openSweepVipLevel = 1;
    int32_t openSkipBattleVipLevel = 1;
    int32_t showSkipButten = 1;  // the round from which a fight can be skipped
    int32_t resetSweepData = 0;
    std::map<std::string, std::map<std::string, std::shared_ptr<VipShopGiftData>>> vipShopData;  // by level
    std::map<std::string, std::shared_ptr<VipAddPurchaseTimes>> addTimes;                        // by level
    std::map<std::string, std::vector<std::string>> instanceIDs;  // the groups of campaign instances

    std::shared_ptr<const VipRankData> readVipData(std::string_view id) const;
    std::map<int32_t, std::shared_ptr<const VipRankData>> readAllVipData() const;
    int32_t getMaxLevel() const;
    std::shared_ptr<const VipRankData> readCurVipLevelData(int32_t vipLevel) const;
    std::shared_ptr<const VipAddPurchaseTimes> readAddTime(int32_t vipLevel) const;
    // The same for what only VIPs get: null for level 0, whatever its entry says.
    std::shared_ptr<const VipAddPurchaseTimes> addVipTime(int32_t vipLevel) const;
    const std::vector<std::string>& readInstanceIDS(const std::string& strategyID) const;
    int32_t readTempleInstCost(int32_t boughtTimes, int32_t vipLevel) const;

    TALVEK_RECORD(VipManager, DataManager, "talvek.vip.VipManager", resetTime, openRefreshReinforcement,
                  openSweepVipLevel, openSkipBattleVipLevel, showSkipButten, resetSweepData, vipShopData,
                  addTimes, instanceIDs)
};

}  // namespace talvek
