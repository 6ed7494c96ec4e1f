/*
 * Works out a hero's attributes in two layers. rebuildAttribute derives the card's own values from
 * its level, stars, high-strengthening and guards, and stores them in the Hero. HeroAttributes
 * copies these into a table by property number and adds what a lineup gives, leaving the hero
 * unchanged, so the hero must be rebuilt before one is made. The two tables of member pointers
 * below link property numbers to fields for both layers. fightingNumber finally condenses the
 * second layer into one figure.
 */
#include "talvek/hero/hero_attributes.h"

#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/hero/lineup.h"
#include "talvek/rank/rank_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// Attributes held as whole numbers; every change to them passes through toInteger.
struct WholeAttribute {
    int32_t property;
    int32_t Hero::* value;
};
// An entry here or in realAttributes lets stars, high-strengthening and guards change the
// property, and carries it over into HeroAttributes.
constexpr WholeAttribute wholeAttributes[] = {
    {Constant::PROP_ATTACK_PHYSICAL, &Hero::physicalAttack},
    {Constant::PROP_ATTACK_MAGICAL, &Hero::magicalAttack},
    {Constant::PROP_ARMOR_PHYSICAL, &Hero::physicalArmor},
    {Constant::PROP_ARMOR_MAGICAL, &Hero::magicalArmor},
    {Constant::PROP_SP_POWER_INIT, &Hero::spPowerInit},
};

// Attributes held as fractions, which modifyAttribute doesn't round. Hit points are among them, so
// hpMax keeps its fraction from step to step.
struct RealAttribute {
    int32_t property;
    double Hero::* value;
};
// modifyAttribute stops at the first match, so a property belongs in only one of the two tables.
constexpr RealAttribute realAttributes[] = {
    {Constant::PROP_HP, &Hero::hpMax},
    {Constant::PROP_IMMUNITY_PHYSICAL, &Hero::physicalImmunityRate},
    {Constant::PROP_IMMUNITY_MAGICAL, &Hero::magicalImmunityRate},
    {Constant::PROP_DODGE_RATE, &Hero::dodgeRate},
    {Constant::PROP_HIT_RATE, &Hero::hitRate},
    {Constant::PROP_CRITICAL_RATE, &Hero::criticalChance},
    {Constant::PROP_ANTI_CRITICAL_RATE, &Hero::antiCriticalRate},
    {Constant::PROP_CRITICAL_DAMAGE, &Hero::criticalDamage},
    {Constant::PROP_ANTI_CRITICAL_DAMAGE, &Hero::antiCriticalDamage},
    {Constant::PROP_CS_PROBABILITY, &Hero::csProbability},
};

// What lineups add to.
constexpr int32_t lineupProperties[] = {
    Constant::PROP_HP,
    Constant::PROP_ATTACK_PHYSICAL,
    Constant::PROP_ATTACK_MAGICAL,
    Constant::PROP_ARMOR_PHYSICAL,
    Constant::PROP_ARMOR_MAGICAL,
    Constant::PROP_IMMUNITY_PHYSICAL,
    Constant::PROP_IMMUNITY_MAGICAL,
    Constant::PROP_DODGE_RATE,
    Constant::PROP_HIT_RATE,
    Constant::PROP_CRITICAL_RATE,
    Constant::PROP_ANTI_CRITICAL_RATE,
    Constant::PROP_CRITICAL_DAMAGE,
    Constant::PROP_ANTI_CRITICAL_DAMAGE,
};

int32_t grown(int32_t atFirstLevel, double perLevel, int32_t level) {
    // Level 1 has the initial value: 100 with 2.5 per level is 110 at level 5. The growth is
    // turned into an integer once, for all levels together, and the sum is made in 64 bits so that
    // it can't overflow before it is capped.
    return cappedAmount(std::int64_t{atFirstLevel} + toInteger(perLevel * (double(level) - 1)));
}

void learn(std::optional<Skill>& skill, const std::string& designId) {
    if (designId.empty()) return;  // what the card has learned stays
    // The same skill keeps its level, since this runs at every rebuild; a different one starts at
    // level 1.
    if (!skill || skill->dataId != designId) skill.emplace(designId, 1);
}

}  // namespace

// The order matters: a percentage applies to what the steps before it have made of the attribute.
bool Hero::rebuildAttribute() {
    const auto design = readDesignData();
    if (!design) {
        Utility::warn(*this, "No hero " + dataId);
        return false;
    }
    // This overwrites every attribute that the later steps modify, so repeated rebuilds don't pile
    // up bonuses.
    grow(*design);
    learn(combatSkill, design->combatSkillID);
    learn(specialSkill, design->specialSkillID);
    learn(leaderSkill, design->leaderSkillID);
    // It must be set before addGuards, which adds the guards' points to it.
    commanding = HeroManager::instance().readCommanding(design->qualityInit, strengthenLv);
    addStrengthening(*design);
    addHighStrengthening(*design);
    addGuards(*design);
    // Taken from the finished values, so a rebuild also refills hit points and sets the power back
    // to its initial value.
    hpCurr = hpMax;
    spPower = spPowerInit;
    return true;
}

void Hero::grow(const HeroData& design) {
    // hpExtended doesn't grow with the level: 500 with 20 per level and 30 extended makes 710 at
    // level 10.
    hpMax = design.hpInit + design.hpPerLv * (double(lvCurr) - 1) + design.hpExtended;
    physicalAttack = grown(design.physicalAttackInit, design.physicalAttackPerLv, lvCurr);
    magicalAttack = grown(design.magicalAttackInit, design.magicalAttackPerLv, lvCurr);
    physicalArmor = grown(design.physicalArmorInit, design.physicalArmorPerLv, lvCurr);
    magicalArmor = grown(design.magicalArmorInit, design.magicalArmorPerLv, lvCurr);
    physicalImmunityRate = design.physicalImmunityRate;
    magicalImmunityRate = design.magicalImmunityRate;
    dodgeRate = design.dodgeRate;
    hitRate = design.hitRate;
    criticalChance = design.criticalChance;
    antiCriticalRate = design.antiCriticalRate;
    criticalDamage = design.criticalDamage;
    antiCriticalDamage = design.antiCriticalDamage;
    spPowerMax = design.spPowerMax;
    spPowerInit = design.spPowerInit;
    csProbability = design.csProbability;
}

void Hero::addStrengthening(const HeroData& design) {
    if (strengthenLv <= 0) return;
    // Only the entry of the present level is applied; those of lower levels aren't added up.
    const auto strategy =
        HeroManager::instance().readStrengthenStrategy(design.strengthenStrategyId, strengthenLv);
    if (!strategy) return Utility::warn(*this, dataId + " gains nothing at " + std::to_string(strengthenLv));
    for (const auto& [property, effect] : strategy->mapEffects) {
        // In each effect, entry 0 is the percentage and entry 1 the fixed amount.
        if (!modifyAttribute(std::atoi(property.c_str()), lookUp(effect, 0), lookUp(effect, 1))) {
            Utility::warn(*this, "Stars don't change property " + property);
        }
    }
}

void Hero::addHighStrengthening(const HeroData& design) {
    // These are fixed amounts without a percentage. Unlike with the stars, a property that a hero
    // lacks is passed over without a warning.
    for (const auto& [property, value] : design.readStrengthenPropertyData(highStrengthenLv)) {
        modifyAttribute(std::atoi(property.c_str()), 0, value);
    }
    const std::string skillId = design.readStrengthenSkillData(highStrengthenLv);
    const auto skill = SkillManager::instance().readSkillData(skillId);
    // This has to come after `learn`, which would otherwise put the design's own special skill
    // back. A hero without a special skill doesn't get one here.
    if (skill && specialSkill && specialSkill->dataId != skillId)
        specialSkill.emplace(skillId, skill->lvInit);
}

void Hero::addGuards(const HeroData& design) {
    // Unlike csProbability, this isn't reset by `grow`, and the guards below add to it.
    guardAddCsProbability = 0;
    const auto& manager = HeroGuardManager::instance();
    const auto places = manager.readHeroGuardData(dataId);
    const auto apply = [this](int32_t property, double percent, double add) {
        if (!modifyAttribute(property, percent, add)) {
            Utility::warn(*this, "Guards don't change property " + std::to_string(property));
        }
        // Only the fixed part is recorded, not what a percentage makes of csProbability.
        if (property == Constant::PROP_CS_PROBABILITY) guardAddCsProbability += add;
    };
    for (int32_t index = 0; index < static_cast<int32_t>(guards.size()); ++index) {
        const auto& guard = guards[index];
        // An empty place gives nothing, and neither does equipment left in it.
        if (!guard) continue;
        // A guard's points count even if the place turns out to give him no bonus.
        commanding = cappedAmount(std::int64_t{commanding} + manager.readCommanding(*guard));

        const auto place = places ? places->readGuardDetailData(design.qualityInit, index, *guard) : nullptr;
        const auto strategy = place ? place->readAttributeStrategyData() : nullptr;
        if (!strategy) {
            Utility::warn(*this, dataId + " has no place " + std::to_string(index) + " for " + guard->dataId);
            continue;
        }
        apply(strategy->attributeType, strategy->readAttributePercent(*guard),
              strategy->readAttributeAdd(*guard));

        const auto equip = readGuardEquip(index);
        if (!equip) continue;
        // The place can't be null here, as a missing one has no strategy and was left above. Only
        // the piece that the design names for this place has an effect.
        if (equip->dataId == place->equipDataId && place->equipAttribute) {
            const auto& effect = *place->equipAttribute;
            apply(effect.parameter, effect.percent, effect.add);
        } else {
            Utility::warn(*this, "A guard can't use " + equip->dataId);
        }
    }
}

bool Hero::modifyAttribute(int32_t property, double percent, double add) {
    for (const auto& attribute : wholeAttributes) {
        if (attribute.property != property) continue;
        int32_t& value = this->*attribute.value;
        // The percentage is a fraction and comes before the fixed amount: 200 with 0.1 and 15
        // becomes 235. The next call starts from 235, which is why the order of the bonuses
        // matters.
        value = toInteger(value * (1 + percent) + add);
        return true;
    }
    for (const auto& attribute : realAttributes) {
        if (attribute.property != property) continue;
        double& value = this->*attribute.value;
        value = value * (1 + percent) + add;
        return true;
    }
    return false;
}

// Unused in this edition.
int32_t Hero::getFightingNumber() const {
    // A hero outside the player's lineup is rated by its own attributes alone.
    return toInteger(HeroAttributes::inLineup(*this, Lineup::of(User::instance())).fightingNumber());
}

HeroAttributes::HeroAttributes(const Hero& hero, HitPoints hitPoints) : hero_(hero), hitPoints_(hitPoints) {
    for (const auto& attribute : wholeAttributes) values_[attribute.property] = hero.*attribute.value;
    for (const auto& attribute : realAttributes) values_[attribute.property] = hero.*attribute.value;
    add(Constant::PROP_HP, 0);  // cuts it
}

HeroAttributes HeroAttributes::inLineup(const Hero& hero, const Lineup& lineup, HitPoints hitPoints) {
    HeroAttributes attributes(hero, hitPoints);
    const int32_t slot = lineup.slotOf(hero.id);
    // Outside the lineup a hero gets none of its bonuses, not even those for the whole team.
    if (slot < 0) return attributes;

    if (const auto& equips = lookUp(lineup.equips, slot)) {
        for (const auto& equip : equips->pieces()) {
            if (equip) attributes.addEquip(*equip);
        }
    }
    if (const auto rank = RankManager::instance().readRankData(lineup.rank))
        attributes.add(rank->readHeroBonuses());
    // The hero's own slot decides this book's bonus, while the team's bonus below is worked out
    // from the books of all slots.
    if (const auto& book = lookUp(lineup.books, slot)) attributes.add(book->readHeroBonuses());
    attributes.add(getTeamPropertyValue(lineup.books));
    attributes.add(BattleArrayManager::instance().readBattleArrayProperty(lineup.highestFormation));
    return attributes;
}

void HeroAttributes::addEquip(const Equip& equip) {
    add(equip.mapEffect);
    // These two aren't in lineupProperties, so adding mapEffect as a whole leaves them out.
    for (const int32_t property : {Constant::PROP_SP_POWER_ON_HIT, Constant::PROP_SP_POWER_ON_CRIT}) {
        add(property, equip.readEffect(property));
    }
    // This part depends on the design id of the hero who wears the piece.
    add(equip.readExclusiveBonuses(hero_.dataId));
}

void HeroAttributes::add(const PropertyValues& bonus) {
    if (bonus.empty()) return;
    // Whatever else a bonus contains is ignored: the initial power and csProbability, for
    // instance, stay as the card has them.
    for (const int32_t property : lineupProperties) add(property, readEffect(bonus, property));
}

void HeroAttributes::add(int32_t property, double value) {
    double& sum = values_[property];
    // Whole-number properties are made whole after each single bonus, not once at the end, so no
    // fraction carries over to the next one.
    sum += value;
    switch (property) {
        case Constant::PROP_HP:
            // With exact hit points the fraction is kept; otherwise they are treated like the
            // attack and armor values.
            if (hitPoints_ == HitPoints::exact) break;
            [[fallthrough]];
        case Constant::PROP_ATTACK_PHYSICAL:
        case Constant::PROP_ATTACK_MAGICAL:
        case Constant::PROP_ARMOR_PHYSICAL:
        case Constant::PROP_ARMOR_MAGICAL:
        case Constant::PROP_SP_POWER_ON_HIT:
        case Constant::PROP_SP_POWER_ON_CRIT:
            sum = toInteger(sum);
            break;
        default:
            break;
    }
}

// A hero strikes with what is stronger in itself, whatever its equipment adds.
double HeroAttributes::fightingNumber() const {
    using C = Constant;
    const auto& value = values_;
    // The choice looks at the card's own values, but the amount includes the lineup: with 300
    // physical and 280 magical attack, physical counts even if equipment adds 100 magical. Equal
    // values choose magical.
    const double attack =
        value[hero_.physicalAttack > hero_.magicalAttack ? C::PROP_ATTACK_PHYSICAL : C::PROP_ATTACK_MAGICAL];
    // Hit points of 1000 give 240. An attack of 100 with a critical rate of 0.2, critical damage
    // of 0.5 and hit rate of 0.9 adds 162, and armor of 50 and 30 with all other rates at 0 adds
    // 160, which makes 562.
    double power = value[C::PROP_HP] * 0.24;
    power += attack * (1 + value[C::PROP_CRITICAL_RATE]) * (1 + value[C::PROP_CRITICAL_DAMAGE]) *
             value[C::PROP_HIT_RATE];
    power += (value[C::PROP_ARMOR_PHYSICAL] + value[C::PROP_ARMOR_MAGICAL]) * 2 *
             (1 + value[C::PROP_ANTI_CRITICAL_RATE]) * (1 + value[C::PROP_DODGE_RATE]) *
             (1 + value[C::PROP_IMMUNITY_PHYSICAL]) * (1 + value[C::PROP_IMMUNITY_MAGICAL]) *
             (1 + value[C::PROP_ANTI_CRITICAL_DAMAGE]);
    // A skill that the hero lacks adds nothing; one at level 3 adds 600.
    for (const auto* skill : {&hero_.combatSkill, &hero_.specialSkill, &hero_.leaderSkill}) {
        if (*skill) power += 200.0 * (*skill)->level;
    }
    return power;
}

}  // namespace talvek
