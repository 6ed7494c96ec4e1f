#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "talvek/msg/friend.h"

namespace talvek {

class EquipGroup;
class Hero;
class UserArtOfWarBook;
struct FriendUiData;

// A friend, or somebody who wants to become one.
struct Friends {
    std::string gamerTag;  // by which players find each other
    std::string name;
    std::string sign;
    int32_t level = 0;
    double lastLoginTime = 0;
    // The leader hero with its equipment and book; null when the server has sent no hero.
    std::shared_ptr<Hero> heroLeader;
    std::shared_ptr<EquipGroup> equipGroup;
    std::shared_ptr<UserArtOfWarBook> artOfWarBooks;
    bool isExist = false;  // online
    int32_t rank = 0;

    void initByMsg(const SFriendInfo& info);
    FriendUiData readUiData() const;
};

// The player's friends, and what has passed between them today. Everybody is named by the gamer tag, in which
// capitals count.
class FriendsList {
  public:
    using Fights = std::map<std::string, std::shared_ptr<SFriendsPKInfo>>;

    void initByMsg(const SFriendListResponse& message);

    bool isFriend(std::string_view tag) const { return getFriends(tag) != nullptr; }
    std::shared_ptr<Friends> getFriends(std::string_view tag) const;

    // Energy gifts: one entry for each that waits, and one for each sent today.
    bool canGetEnergy(std::string_view tag) const;
    void addReceive(const std::string& tag) { energyReceive.push_back(tag); }
    void removeReceive(std::string_view tag);
    bool canSendOutEnergy(std::string_view tag) const;
    void addSendOut(const std::string& tag) { energySendOut.push_back(tag); }
    void resetEnergySendOut() { energySendOut.clear(); }

    // Fights: the last one against each friend, and whom the player has fought today.
    void addUserVsFriends(const std::string& tag, std::shared_ptr<SFriendsPKInfo> info);
    std::shared_ptr<SFriendsPKInfo> getUserVsFriendsInfo(const std::string& tag) const;
    std::shared_ptr<SFriendsPKInfo> getFriendsVsUserInfo(const std::string& tag) const;
    void clearUserVsFriends() { userVsFriendsGamertagList.clear(); }
    bool canPkFriendsCheck(std::string_view tag) const;

    int32_t friendAmountMax = 0;
    std::vector<std::shared_ptr<Friends>> friends;
    std::vector<std::shared_ptr<Friends>> applys;
    std::vector<std::string> energyReceive;
    std::vector<std::string> energySendOut;
    Fights userVsFriends;
    Fights friendsVsUser;
    std::vector<std::string> userVsFriendsGamertagList;
};

}  // namespace talvek
