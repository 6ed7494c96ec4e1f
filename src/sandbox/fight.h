#pragma once

#include "sandbox/team.h"

namespace sandbox {

// One fight, or one wave of a battle, worked out to its end and written down for the client to replay. It is
// told from the side of the team that was named first.
//
//     const FightResult result = fight(Team::ofPlayer(user), Team::ofPlayer(rival), seed);
//     result.fill(record);
struct FightResult {
    bool won = false;  // false as well when the rounds have run out
    std::int32_t maxRound = 0;
    std::vector<std::shared_ptr<talvek::SHeroInfo>> ownCards, enemyCards;  // as they entered, by position
    std::vector<std::shared_ptr<talvek::SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<talvek::SBattleResultInfo>> sequence;

    Team own, enemy;  // as they ended; `own` is the team for a battle's next wave
    std::vector<std::shared_ptr<talvek::SRewardInfo>> drops;  // of the enemies that fell
    std::int64_t damageDealt = 0;                             // to the enemies, without overkill

    std::int32_t rounds() const { return sequence.empty() ? 0 : sequence.back()->round + 1; }

    // Sets those members of a message that a replay is made of, whichever of them it has.
    template <class Message>
    void fill(Message& message) const {
        if constexpr (requires { message.bWin; }) message.bWin = won;
        if constexpr (requires { message.maxRound; }) message.maxRound = maxRound;
        if constexpr (requires { message.selfInfos; }) message.selfInfos = ownCards;
        if constexpr (requires { message.enemyInfos; }) message.enemyInfos = enemyCards;
        if constexpr (requires { message.attackers; }) message.attackers = ownCards;
        if constexpr (requires { message.enemies; }) message.enemies = enemyCards;
        if constexpr (requires { message.heros; }) message.heros = ownCards;
        if constexpr (requires { message.monsters; }) message.monsters = enemyCards;
        if constexpr (requires { message.sequence; }) {
            message.leaderSequence = leaderSequence;
            message.sequence = sequence;
        }
    }
};

// The same teams and seed give the same fight. docs/fights.md has the rules.
FightResult fight(Team own, Team enemy, std::uint64_t seed, std::int32_t maxRound = 30);

}  // namespace sandbox
