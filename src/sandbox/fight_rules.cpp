/*
 * Works out whom an effect reaches and what a blow comes to, from the fighters' attributes and
 * buffs. Fighters are taken as const, so the caller has to apply the result. Buffs enter a blow
 * mostly through amountOf and rateOf, while targetsOf narrows the living positions in steps whose
 * fallbacks keep the list from running empty. Chance comes only from the Random passed in, so the
 * number and order of draws decide what a seed leads to.
 */
#include "sandbox/fight_rules.h"

#include <algorithm>
#include <cmath>

#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"

namespace sandbox::rules {

using namespace talvek;

namespace {

using Effect = SkillEffectData;
using Positions = std::vector<int32_t>;

// Positions 0 to 2 are the front row and the rest lie behind; position % 3 is the column, so 4
// stands behind 1.
constexpr int32_t rowLength = 3;
constexpr double mostEvasion = 0.5;  // of dodging, and of immunity: nobody becomes untouchable

// Buffs multiply an amount, and add to a rate.
double amountOf(const Fighter& fighter, int32_t property, int32_t buffType) {
    // An attribute of 200 with buffs of 0.25 gives 250. Debuffs that sum to -1 or less still leave
    // a tenth, so the factor never reaches zero or turns negative.
    return fighter.attributes[property] * std::max(0.1, 1 + buffed(fighter, buffType));
}
double rateOf(const Fighter& fighter, int32_t property, int32_t buffType) {
    // Not limited here; strike caps the chances of immunity and of a miss itself.
    return fighter.attributes[property] + buffed(fighter, buffType);
}

// The positions that fit, or all of them when there is no such one.
template <class Fits>
Positions preferring(const Positions& all, Fits fits) {
    // The result is empty only if `all` is, so preferences can be chained without losing the last
    // target.
    Positions some;
    std::ranges::copy_if(all, std::back_inserter(some), fits);
    return some.empty() ? all : some;
}

Positions frontRow(const Positions& all) {
    return preferring(all, [](int32_t position) { return position < rowLength; });
}

// Needs at least one position, as std::ranges::min does. On a tie the first wins: from 4, with 0
// and 2 alive in front, both are one column away and 0 is taken.
int32_t nearest(const Positions& all, int32_t from) {
    return std::ranges::min(frontRow(all), {}, [from](int32_t position) {
        return std::abs(position % rowLength - from % rowLength);
    });
}

// Compares shares of health, not points: 300 of 1000 comes before 200 of 400. Needs a position
// too.
int32_t weakest(const Positions& all, const Team& side) {
    return std::ranges::min(all, {}, [&side](int32_t position) {
        const Fighter& fighter = *side.fighters[position];
        return static_cast<double>(fighter.health) / static_cast<double>(fighter.maxHealth);
    });
}

}  // namespace

double atLevel(const std::vector<Value>& byLevel, int32_t level, double otherwise) {
    // Has to come before the clamp, whose upper bound would be 0 and so below its lower one. With
    // 5 entries, level 7 reads the fifth and level 0 the first.
    if (byLevel.empty()) return otherwise;
    return byLevel[std::clamp(level, 1, static_cast<int32_t>(byLevel.size())) - 1].real(otherwise);
}

// Counts a buff whatever its remaining turns, unlike suffers.
double buffed(const Fighter& fighter, int32_t effectType) {
    double sum = 0;
    for (const Buff& buff : fighter.buffs) {
        if (buff.effect->effectType == effectType) sum += buff.amount;
    }
    return sum;
}

bool suffers(const Fighter& fighter, int32_t effectType) {
    return std::ranges::any_of(fighter.buffs, [effectType](const Buff& buff) {
        return buff.effect->effectType == effectType && buff.turns > 0;
    });
}

double resistance(const Fighter& fighter, int32_t effectType) {
    switch (effectType) {
        case Effect::EFFECT_STUNNING:
            return fighter.design->immuneStunning;
        case Effect::EFFECT_SILENCE:
            return fighter.design->immuneSilence;
        case Effect::EFFECT_SPECIAL_POWER:
            return fighter.design->immuneSpecialPower;
        case Effect::EFFECT_PASSIVE_HP_MAX:
            return fighter.design->immunePassiveHpMax;
        default:
            return 0;
    }
}

double attackOf(const Fighter& fighter) {
    // Compared after buffs, so a buff on the weaker attack can make it the one that is used.
    return std::max(amountOf(fighter, Constant::PROP_ATTACK_PHYSICAL, Effect::EFFECT_PASSIVE_PHYSICAL_ATTACK),
                    amountOf(fighter, Constant::PROP_ATTACK_MAGICAL, Effect::EFFECT_PASSIVE_MAGICAL_ATTACK));
}

int64_t maxHealthOf(const Fighter& fighter) {
    const double health = amountOf(fighter, Constant::PROP_HP, Effect::EFFECT_PASSIVE_HP_MAX);
    // The fraction is dropped, and the floor of 1 keeps a fighter with tiny health from starting
    // at none.
    return std::max<int64_t>(1, static_cast<int64_t>(health));
}

int32_t specialCostOf(const Fighter& fighter) {
    return std::clamp(fighter.design->spPowerMax, HeroData::MIN_SP_POWER, mostPower);
}

Positions targetsOf(const Effect& effect, const Team& side, int32_t from, stage::Random& random) {
    Positions living;
    for (int32_t position = 0; position < Team::positions; ++position) {
        if (side.fighters[position] && side.fighters[position]->alive()) living.push_back(position);
    }
    if (living.empty()) return living;
    // This comes before the attack mode: if the only fighter of the wanted profession stands at 4,
    // even a front row attack goes there. If nobody has it, all the living stay.
    living = preferring(living, [&](int32_t position) {
        return side.fighters[position]->design->profession == effect.targetProfession;
    });

    switch (effect.attackMode) {
        case Effect::ATTACK_MODE_FRONT_ROW:
            return frontRow(living);
        case Effect::ATTACK_MODE_BACK_ROW:
            return preferring(living, [](int32_t position) { return position >= rowLength; });
        case Effect::ATTACK_MODE_COLUMN:
            // The column is that of the nearest front target. From 1, with 0 and 4 alive, it is
            // column 0, so 4 is passed over.
            return preferring(living, [column = nearest(living, from) % rowLength](int32_t position) {
                return position % rowLength == column;
            });
        case Effect::ATTACK_MODE_RANDOM:
            // Drops one at a time until the wanted number is left. A number below 1 counts as 1,
            // and with too few living nobody is dropped.
            while (std::ssize(living) > std::max(1, effect.randomAttackNumber))
                living.erase(living.begin() + random.integer(0, std::ssize(living) - 1));
            return living;
        case Effect::ATTACK_MODE_ALL:
            return living;
        default:
            if (effect.targetType == Effect::TARGET_TYPE_ENEMY) return {nearest(living, from)};
            // Anything but healing falls on the caster's own position, whatever the profession
            // preference left.
            return {effect.effectType == Effect::EFFECT_HEALING ? weakest(living, side) : from};
    }
}

Blow strike(const Fighter& actor, const Fighter& target, const Effect& effect, double share,
            stage::Random& random) {
    using C = Constant;
    const bool magical = effect.skillType == Effect::TYPE_MAGICAL;
    const double immunity =
        magical ? rateOf(target, C::PROP_IMMUNITY_MAGICAL, Effect::EFFECT_PASSIVE_MAGICAL_IMMUNITY)
                : rateOf(target, C::PROP_IMMUNITY_PHYSICAL, Effect::EFFECT_PASSIVE_PHYSICAL_IMMUNITY);
    if (random.real() < std::min(immunity, mostEvasion)) return {.immune = true};

    // A hit rate of 0.95 against a dodge rate of 0.1 misses with a chance of 0.15.
    const double miss = 1 - rateOf(actor, C::PROP_HIT_RATE, Effect::EFFECT_PASSIVE_HIT_RATE) +
                        rateOf(target, C::PROP_DODGE_RATE, Effect::EFFECT_PASSIVE_DODGE_RATE);
    if (random.real() < std::min(miss, mostEvasion)) return {.dodged = true};

    // At least 1, so that the armour formula doesn't divide by zero when attack and armour are
    // both 0.
    const double attack = std::max(1.0, attackOf(actor));
    double damage = attack * share * (0.9 + 0.2 * random.real());
    if (effect.effectType != Effect::EFFECT_DIRECT_DAMAGE_PENETRATE) {
        const double armour =
            magical ? amountOf(target, C::PROP_ARMOR_MAGICAL, Effect::EFFECT_PASSIVE_MAGICAL_ARMOR)
                    : amountOf(target, C::PROP_ARMOR_PHYSICAL, Effect::EFFECT_PASSIVE_PHYSICAL_ARMOR);
        // Armour equal to the attack leaves two thirds of the damage, and twice the attack leaves
        // half.
        damage *= attack / (attack + armour / 2);
    }

    Blow blow;
    // A rate of 0.4 against an anti-critical rate of 0.25 gives a chance of 0.3.
    const double critical =
        rateOf(actor, C::PROP_CRITICAL_RATE, Effect::EFFECT_PASSIVE_CRITICAL) *
        (1 - rateOf(target, C::PROP_ANTI_CRITICAL_RATE, Effect::EFFECT_PASSIVE_ANTI_CRITICAL));
    blow.critical = random.real() < critical;
    if (blow.critical) {
        const double more =
            rateOf(actor, C::PROP_CRITICAL_DAMAGE, Effect::EFFECT_PASSIVE_CRITICAL_DAMAGE) -
            rateOf(target, C::PROP_ANTI_CRITICAL_DAMAGE, Effect::EFFECT_PASSIVE_ANTI_CRITICAL_DAMAGE);
        // A critical blow adds at least a tenth, however strong the target's resistance to it.
        damage *= 1 + std::max(0.1, more);
    }
    blow.blocked = random.real() < buffed(target, Effect::EFFECT_BLOCKING);
    if (blow.blocked) damage /= 2;
    // What is thrown back spares the target. It doesn't hurt the actor, as the client couldn't show that.
    const double reflected = damage * std::clamp(buffed(target, Effect::EFFECT_DAMAGE_REFLECTION), 0.0, 0.5);
    blow.reflected = std::llround(reflected);
    // A blow that lands takes at least 1. With damage of 90 and a reflection of 0.3, 27 is thrown
    // back and 63 remains.
    blow.damage = std::max<int64_t>(1, std::llround(damage - reflected));
    return blow;
}

}  // namespace sandbox::rules
