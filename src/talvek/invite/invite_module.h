#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Rewards for friends whom the player has brought to the game.
class InviteModule : public Module {
  public:
    static InviteModule& instance();

    void showPanel();  // asks for the inviter's code
    void loadInviteRequest();
    void receiveRewardRequest(const std::string& dataId);
};

}  // namespace talvek
