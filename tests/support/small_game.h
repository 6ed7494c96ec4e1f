#pragma once

#include "talvek/msg/player_state.h"
#include "talvek/user/user.h"
#include "tests/support/test_world.h"

namespace tests {

// A world with so few cards and rules that everything in it can be worked out by hand, and a player who has
// just logged in. It is noon; the server's clock agrees.
class SmallGame : public TestWorld {
  public:
    SmallGame();

    // A card of the player's, with nothing but what the server would say of it.
    static std::shared_ptr<talvek::SHeroInfo> hero(std::string id, std::string dataId, int32_t level = 1,
                                                   int32_t stars = 0);
    static std::shared_ptr<talvek::SUserInfo> player();
    void logIn(const talvek::SUserInfo& info);
    void passTime(double milliseconds);

    talvek::User& user;
};

// What a designer would write: one object for each manager.
void loadDesignData(const char* json);

}  // namespace tests
