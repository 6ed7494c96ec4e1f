#pragma once

#include <set>

#include "talvek/battle/scene/fight_numbers.h"
#include "talvek/msg/records.h"

namespace talvek {

// The side of the card that acts in an action or a leader's entry.
inline Side actorSide(const auto& record) {
    return record.isAttackerEnemy ? Side::enemy : Side::own;
}

// Applies what the server has computed to the cards of one wave: health, special power, buffs, deaths and
// drops, each with its number, label or picture. `WavePlayback` says when. An actor may be null, and lists
// may be short or name slots without a card; the rest is applied all the same.
class SkillResults {
  public:
    using CardPointer = FightField::CardPointer;
    enum class Numbers { counted, uncounted };

    explicit SkillResults(FightField& field) : field_(field), numbers_(field) {}

    // The cards that stand in the slots that an effect aims at.
    std::vector<CardPointer> targetsOf(const SBattleEffectBase& effect, Side actorSide) const;

    void applyLeaderSkill(const SBattleLeaderSkillInfo& entry);
    // The buffs on the actor that take effect as it acts, such as a poison.
    void applyLastingBuffs(const SBattleResultInfo& action, const CardPointer& actor);
    void applyAction(const SBattleResultInfo& action, const CardPointer& actor, Numbers numbers);
    // A card without health dies, unless it is still being hit.
    void checkDeath(const CardPointer& card);

    bool hasCountedNumbers() const { return numbers_.hasCountedNumbers(); }
    bool hasDyingCards() const { return dying_ > 0; }

  private:
    // One effect of an action, on its way through its targets.
    struct Blow {
        const SBattleEffect& effect;
        size_t index;
        CardPointer actor;
        Numbers numbers;
    };

    // False when the card took nothing that could be blocked or reflected.
    bool applyEffect(const Blow& blow, const CardPointer& card);
    void showBlocks(const SBattleEffect& effect, Side side, std::set<int>& shown);
    void showReflections(const SBattleEffect& effect, Side side, const GpuFightCard& actor);
    void showSoon(const char* effectId, stage::Point from, stage::Point to);
    void putOn(const SBattleBuffEffect& buff, const CardPointer& card, const CardPointer& actor,
               double delay);
    void takeOff(const SBattleBuffEffect& buff, GpuFightCard& card);
    void showState(const SBattleBuffEffect& buff, GpuFightCard& card);
    void changeTargetProp(const CardPointer& card, int32_t effectType, double value, double delay);
    void die(const CardPointer& card);

    FightField& field_;
    FightNumbers numbers_;
    Steps steps_;
    int dying_ = 0;
};

}  // namespace talvek
