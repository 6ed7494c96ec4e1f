#pragma once

#include "talvek/core/data/data_manager.h"

namespace talvek {

// What friends may do for and against each other.
struct FriendsInteractData : DesignData {
    int32_t maxEnergyTimes = 20;  // gifts sent a day, one to each friend
    int32_t bonusPoint = 2;       // energy in a gift
    int32_t money = 0;            // earned by sending a gift
    int32_t pkUserLevelLimit = 40;
    int32_t pkMaxTimes = 20;  // fights a day, one against each friend
    int32_t pkWinPvpPoint = 200;
    int32_t pkLosePvpPoint = 150;
    TALVEK_RECORD(FriendsInteractData, DesignData, "talvek.friend.FriendsInteractData", maxEnergyTimes,
                  bonusPoint, money, pkUserLevelLimit, pkMaxTimes, pkWinPvpPoint, pkLosePvpPoint)
};

class FriendsList;

struct FriendsManager : DataManager<FriendsManager, FriendsInteractData> {
    FriendsManager();

    // The player's friends, unknown until the server has sent them.
    FriendsList& friends() const { return *friends_; }
    std::shared_ptr<const FriendsInteractData> readInteractData() const;

    TALVEK_RECORD(FriendsManager, DataManager, "talvek.friend.FriendsManager")

  private:
    std::shared_ptr<FriendsList> friends_;
};

}  // namespace talvek
