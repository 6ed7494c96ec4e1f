#pragma once

#include <set>

#include "sandbox/fight.h"

namespace tests {

// Plays a fight's records on plain cards by the client's rules, knowing nothing of how they were worked out.
// Whatever the client couldn't play fails the test. One replay can play the waves of a battle in turn.
class FightReplay {
  public:
    void play(const sandbox::FightResult& fight);

    std::set<std::string> seen;  // the branches of the battle scene that the fights have met

  private:
    struct Card {
        std::shared_ptr<const talvek::SHeroInfo> info;
        double health = 0, maxHealth = 0;
        int power = 0;
        std::set<int> marks;  // stun and silence
        std::shared_ptr<talvek::SRewardInfo> drop;
    };
    using Side = std::array<Card, 6>;

    void enter(const sandbox::FightResult& fight);
    void playAction(const talvek::SBattleResultInfo& action);
    void playEffect(const talvek::SBattleEffect& effect, bool byEnemy, const Card& actor);
    void playBuff(const talvek::SBattleBuffEffect& buff, bool byEnemy, const Card& actor);
    void checkEnd(const sandbox::FightResult& fight);
    Side& side(bool enemy) { return enemy ? enemies_ : own_; }
    void note(bool happened, const std::string& branch) {
        if (happened) seen.insert(branch);
    }

    Side own_, enemies_;
    bool firstWave_ = true;
    std::size_t drops_ = 0;
    double dealt_ = 0;
};

}  // namespace tests
