/*
 * Starts the manager with an empty friends list and reads the rules from the first design record,
 * or null.
 */
#include "talvek/friend/friends_data.h"

#include "talvek/friend/friends_list.h"

namespace talvek {

FriendsManager::FriendsManager() : friends_(std::make_shared<FriendsList>()) {}

std::shared_ptr<const FriendsInteractData> FriendsManager::readInteractData() const {
    return mapDesignData.empty() ? nullptr : mapDesignData.begin()->second;
}

}  // namespace talvek
