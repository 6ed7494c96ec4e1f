#pragma once

#include <cstdint>
#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// A battle of the campaign, from the request to its result.
class FightModule : public Module {
  public:
    static FightModule& instance();

    bool isInFight() const;       // its screen is open
    bool isFightPlaying() const;  // a wave is being shown
    void setBattle(std::int32_t instType, const std::string& chapterId, const std::string& instId);
    void sendNewBattleMsg();  // of that battle
    void forceLeaveFight();
    void setEditorDataUpdateTag();  // the player has to log in again, but not before the battle is over
    void refreshByReconnect();
};

}  // namespace talvek
