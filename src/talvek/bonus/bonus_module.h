#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Rewards for what the player has reached.
class BonusModule : public Module {
  public:
    static BonusModule& instance();

    void refreshByReconnect();
    void showBonusPanel();
    void initPanelHomeBonusAmount();      // counts anew what can be fetched
    void updateBonusStateOnBattleHero();  // the lineup has another hero
    // A bonus of this type may have been reached; chapters' bonuses name the chapter.
    void updateBonusState(std::int32_t type, const std::string& chapterId = {});
    void updateBonusStateOnInpour();  // the player has bought gold
};

}  // namespace talvek
