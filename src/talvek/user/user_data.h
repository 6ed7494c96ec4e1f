#pragma once

#include "talvek/core/data/data_manager.h"

namespace talvek {

struct RankData;

// The rules of a player's progress. Lists by level begin with level 1.
struct UserData : DesignData {
    int32_t lvMax = 60;
    int32_t timePerEnergy = 250;  // seconds
    int32_t energyWhenLvUp = 20;
    int32_t energyMax = 120;
    // The bags, and what makes them larger.
    int32_t heroListPerTime = 5;
    int32_t heroListCost = 50;
    int32_t heroListMaxCount = 10;
    int32_t initEquipListCount = 0;
    int32_t equipListPerTime = 0;
    int32_t equipListCost = 0;
    int32_t equipListMaxBuyTimes = 0;
    int32_t initArtOfWarBookListCount = 0;
    int32_t artOfWarBookListPerTime = 0;
    int32_t artOfWarBookListCost = 0;
    int32_t artOfWarBookListMaxBuyTimes = 0;
    int32_t energyBuyResetTime = 3;  // an hour of the day
    int32_t energyBuyEveryDayTimes = 2;
    std::vector<int32_t> energyBuyCostList;  // of the day's first purchase, the second …
    std::vector<Value> initHeros;
    std::vector<int32_t> commandingPtList;
    std::vector<int32_t> maxHeroList;
    std::vector<int32_t> friendList;
    std::vector<int32_t> expList;
    std::vector<Value> initAlliance;
    std::vector<Value> initItems;
    int32_t initCash = 0;
    int32_t initLoyalty = 0;
    int32_t premiumMax = 0;  // gifts of the server listed at once
    int32_t initMoney = 0;

    int32_t readExp(int32_t level) const;  // experience to the next level; -1 at the last one
    int32_t readLvupEnergy(int32_t level) const;
    int32_t readCommandingPt(int32_t level) const;
    int32_t readMaxHeroCount(int32_t level) const;
    int32_t readFriendCount(int32_t level) const;

    // How much a player may have, as client and server both count it. The last entry of a list holds for all
    // levels beyond it; an official rank, if there is one, adds to some.
    int32_t heroBagSize(int32_t level, int32_t timesBought) const;
    int32_t equipBagSize(int32_t timesBought) const;
    int32_t bookBagSize(int32_t timesBought) const;
    int32_t commandingPoints(int32_t level, const RankData* rank) const;
    int32_t mostEnergy(const RankData* rank) const;

    TALVEK_RECORD(UserData, DesignData, "talvek.user.UserData", lvMax, timePerEnergy, energyWhenLvUp,
                  energyMax, heroListPerTime, heroListCost, heroListMaxCount, initEquipListCount,
                  equipListPerTime, equipListCost, equipListMaxBuyTimes, initArtOfWarBookListCount,
                  artOfWarBookListPerTime, artOfWarBookListCost, artOfWarBookListMaxBuyTimes,
                  energyBuyResetTime, energyBuyEveryDayTimes, energyBuyCostList, initHeros, commandingPtList,
                  maxHeroList, friendList, expList, initAlliance, initItems, initCash, initLoyalty,
                  premiumMax, initMoney)
};

// Names for players who don't think of one.
struct UserNameLib : DesignData {
    std::vector<std::string> familyNameList;
    std::vector<std::string> nameList;

    std::string readRandomName() const;

    TALVEK_RECORD(UserNameLib, DesignData, "talvek.user.UserNameLib", familyNameList, nameList)
};

struct UserManager : DataManager<UserManager, UserData> {
    static constexpr int32_t USERNAME_MAX_LENGTH = 12;  // in bytes of GB2312

    std::shared_ptr<UserNameLib> nameLib;

    std::shared_ptr<const UserData> getUserData(std::string_view id) const { return readDesignData(id); }

    // The name that the server proposes to a new player. One that is too long isn't taken.
    const std::string& defaultName() const { return defaultName_; }
    void setDefaultName(const std::string& name);

    TALVEK_RECORD(UserManager, DataManager, "talvek.user.UserManager", nameLib)

  protected:
    void takeOver(UserManager& former) override { defaultName_ = former.defaultName_; }

  private:
    std::string defaultName_;
};

}  // namespace talvek
