#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The player's friends.
class FriendsModule : public Module {
  public:
    static const inline std::string URL_TAG_KEYWORD = "fenla_gamertag=";

    static FriendsModule& instance();

    // A friend's link opens the game on his profile, as soon as the friend list is there.
    static std::string getGamerTagFromUri(const std::string& uri);  // none when the link names nobody
    void addUriFriend(const std::string& gamerTag);
    std::string uriGamerTag;

    void show();
    void showCurrentPanel();  // as it was left
    // `done` is called when the player has closed the dialog with the outcome.
    void addFriendRequest(const std::string& gamerTag, stage::Callback<void()> done = {});
};

}  // namespace talvek
