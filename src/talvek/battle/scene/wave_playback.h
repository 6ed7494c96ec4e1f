#pragma once

#include "talvek/battle/scene/skill_results.h"
#include "talvek/msg/battle.h"

namespace talvek {

class GpuSkillEffect;

// Replays the sequence of one wave: the leader skills, then the actions one by one. An action is over when
// its results are applied and its targets have been hit; its numbers, effects and deaths may play on. The
// wave ends as the sequence says, whoever is left standing.
class WavePlayback {
  public:
    WavePlayback(FightField& field, SBattleSequence sequence);

    stage::Callback<void(int32_t round)> cbRound;  // before each action; from 1
    // The last action is over and the dead have gone.
    stage::Callback<void(bool win)> cbEnded;

    void start() { showLeaderSkillRound(); }
    // What is moving plays out, but no further result is applied.
    void skip() { isSkipped_ = true; }
    bool isSkipped() const { return isSkipped_; }
    // Whether the last numbers, all effects and all drops have faded.
    bool hasSettled() const;

  private:
    using CardPointer = FightField::CardPointer;
    using EffectPointer = std::shared_ptr<GpuSkillEffect>;

    void showLeaderSkillRound();
    void onLeaderSkillCastFinished(const SBattleLeaderSkillInfo& entry);
    void showRound();
    void showAttacking();
    void showAniCombinedSkill();
    void onAniCbSkillFinished();
    EffectPointer createEffect(const std::string& id, stage::Point from, const GpuFightCard& target);
    void carryActor(GpuSkillEffect& effect);
    void carryTarget(GpuSkillEffect& effect, const CardPointer& target);
    void castAttackerSkill(const std::vector<EffectPointer>& effects);
    void onAttackerCastFinished();
    void onTargetBeHitFinished(const CardPointer& target);
    void checkActionOver();
    void end();

    FightField& field_;
    const SBattleSequence msg_;
    SkillResults results_;
    Steps steps_;
    size_t leaderSkillCounter_ = 0, roundCounter_ = 0;  // the next entry of each list
    std::shared_ptr<const SBattleResultInfo> action_;   // the one that is playing
    CardPointer actor_;                                 // null when no card stands in its slot
    bool isCasting_ = false;                            // the actor's attack motion plays
    bool isSkipped_ = false;
    int hits_ = 0, effects_ = 0;  // how many of each are playing
};

}  // namespace talvek
