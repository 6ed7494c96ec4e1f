#pragma once

#include "sandbox/team.h"
#include "stage/random.h"

// The formulas of a fight: whom an effect reaches, and what a blow comes to. Only fight.cpp needs them.
namespace sandbox::rules {

constexpr std::int32_t mostPower = 5;  // as many points as a card shows

// A skill's number at a level: the entry of that level, or the last one.
double atLevel(const std::vector<talvek::Value>& byLevel, std::int32_t level, double otherwise);

// The sum of the fighter's buffs of an effect type.
double buffed(const Fighter& fighter, std::int32_t effectType);
// Whether a stun or a silence still holds.
bool suffers(const Fighter& fighter, std::int32_t effectType);
// The chance that an enemy's effect of this type does nothing to the fighter.
double resistance(const Fighter& fighter, std::int32_t effectType);

// Every skill uses the stronger of the two attacks; its kind says which armour it meets.
double attackOf(const Fighter& fighter);
std::int64_t maxHealthOf(const Fighter& fighter);
std::int32_t specialCostOf(const Fighter& fighter);

// The living positions of `side` that an effect reaches when it is cast from position `from`.
std::vector<std::int32_t> targetsOf(const talvek::SkillEffectData& effect, const Team& side,
                                    std::int32_t from, stage::Random& random);

struct Blow {
    std::int64_t damage = 0;
    std::int64_t reflected = 0;
    bool immune = false, dodged = false, critical = false, blocked = false;
};
// `share` is the part of the attack that the skill puts into it.
Blow strike(const Fighter& actor, const Fighter& target, const talvek::SkillEffectData& effect, double share,
            stage::Random& random);

}  // namespace sandbox::rules
