#pragma once

#include "stage/callback.h"
#include "talvek/battle/skip_rule.h"
#include "talvek/msg/records.h"

namespace talvek {

// Replays a fight outside the campaign: arena, world boss, last blood, temple, friends. It has one wave and
// no result screen; the module that asked for it applies the outcome once it is called back.
//
//     FightScreen::instance().ask(request);
//     …
//     if (answer.code != 0) { FightScreen::instance().refuse(); return refusals.tell(answer.code); }
//     CommonFightModule::instance().replay(answer, {this, &ArenaModule::onFightFinished});
class CommonFightModule : public stage::Listener {
  public:
    using Lineup = std::vector<std::shared_ptr<SHeroInfo>>;  // by slot, null for an empty one

    static CommonFightModule& instance();

    // Set before `enterFight`, and called once, when that fight has been shown and the caller's screen and
    // its music are back. A fight that the player has to leave calls nobody.
    stage::Callback<void()> cbFinished;

    // `attackers` is the player's side, and `bWin` its outcome.
    void enterFight(const Lineup& attackers, const Lineup& enemies, bool bWin,
                    const std::vector<std::shared_ptr<SBattleResultInfo>>& sequence,
                    const std::vector<std::shared_ptr<SBattleLeaderSkillInfo>>& leaderSequence,
                    int32_t maxRound = 30, const SkipRule& skipRule = SkipRule::ofPlayer());

    // For a record with the members of SArenaFightRecord.
    template <class FightRecord>
    void replay(const FightRecord& record, stage::Callback<void()> finished = {}) {
        cbFinished = std::move(finished);
        enterFight(record.selfInfos, record.enemyInfos, record.bWin, record.sequence, record.leaderSequence,
                   record.maxRound);
    }
};

}  // namespace talvek
