#pragma once

#include "talvek/battle/skip_rule.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/records.h"

namespace talvek {

// Replays a fight outside the campaign: arena, world boss, last blood, temple, friends. It has one wave and
// no result screen; the module that asked for it applies the outcome once it is called back.
//
//     auto& fight = CommonFightModule::instance();
//     watchDog_ = fight.showLoadingBar();  // then send the request
//     …
//     fight.cbFinished = {this, &ArenaModule::onFightFinished};
//     fight.enterFight(answer.attackers, answer.enemies, answer.bWin, answer.sequence,
//     answer.leaderSequence);
class CommonFightModule : public stage::Listener {
  public:
    using Lineup = std::vector<std::shared_ptr<SHeroInfo>>;  // by slot, null for an empty one

    static CommonFightModule& instance();

    // Called once, when the fight is over and the caller's screen and its music are back.
    stage::Callback<void()> cbFinished;

    // Shows the connecting overlay at once, until the scene is ready. When the answer brings no fight, the
    // caller ends the wait itself with NetMessageHelper::removeConnectWatchDog.
    NetMessageHelper::WatchDog showLoadingBar();

    // `attackers` is the player's side, and `bWin` its outcome.
    void enterFight(const Lineup& attackers, const Lineup& enemies, bool bWin,
                    const std::vector<std::shared_ptr<SBattleResultInfo>>& sequence,
                    const std::vector<std::shared_ptr<SBattleLeaderSkillInfo>>& leaderSequence,
                    int32_t maxRound = 30, const SkipRule& skipRule = SkipRule::ofPlayer());

  private:
    void onPanelReady();
    void onLeft();
    void onFightEnds();

    NetMessageHelper::WatchDog watchDog_ = 0;
};

}  // namespace talvek
