#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The player's friends.
class FriendsModule : public Module {
  public:
    static FriendsModule& instance();

    static std::string getGamerTagFromUri(const std::string& uri);  // none when the link names nobody
    void addUriFriend(const std::string& gamerTag);
    void show();
};

}  // namespace talvek
