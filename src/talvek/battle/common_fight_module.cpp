/*
 * Wraps a finished fight record into a start and one last wave, and has FightScreen play it.
 */
#include "talvek/battle/common_fight_module.h"

#include "stage/world.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/msg/battle.h"

namespace talvek {

CommonFightModule& CommonFightModule::instance() {
    return stage::World::current().get<CommonFightModule>();
}

void CommonFightModule::enterFight(const Lineup& attackers, const Lineup& enemies, bool bWin,
                                   const std::vector<std::shared_ptr<SBattleResultInfo>>& sequence,
                                   const std::vector<std::shared_ptr<SBattleLeaderSkillInfo>>& leaderSequence,
                                   int32_t maxRound, const SkipRule& skipRule) {
    SBattleStart start;
    start.heros = attackers;
    start.monsters = enemies;
    SBattleSequence wave;
    wave.bWin = bWin;
    wave.isLastGroup = true;
    wave.sequence = sequence;
    wave.leaderSequence = leaderSequence;
    wave.maxRound = maxRound;
    // The callback is moved out before the fight starts, so it can't be called for a later one,
    // and a callback that sets cbFinished for another fight isn't overwritten. An ending other
    // than shown drops it.
    FightScreen::instance().showFight(
        start, wave, skipRule,
        {this, "fight ended", [finished = std::exchange(cbFinished, {})](FightScreen::Ending ending) {
             if (ending == FightScreen::Ending::shown) finished();
         }});
}

}  // namespace talvek
