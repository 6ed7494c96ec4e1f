#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// The property sheet of a hero, a piece of equipment or a rank. A line whose value is -1 isn't shown. Rates
// are fractions.
struct CardPropInfoData {
    std::string cardName;
    std::int32_t strengthenLv = -1;
    bool highStrengthenIsOpen = false;
    std::int32_t highStrengthenLv = 0;
    double propHp = -1;
    double propAttackPhysical = -1;
    double propAttackMagical = -1;
    double propArmorPhysical = -1;
    double propArmorMagical = -1;
    double propDodgeRate = -1;
    double propHitRate = -1;
    double propCriticalRate = -1;
    double propAntiCriticalRate = -1;
    double propCriticalDamage = -1;
    double propAntiCriticalDamage = -1;
    double propImmunityPhysical = -1;
    double propImmunityMagical = -1;
    double propApPowerInit = -1;  // special power at the start of a fight
    double propCommandingPt = -1;
    std::int32_t propSpPowerOnHit = -1;
    std::int32_t propSpPowerOnCrit = -1;
    double propFightingNumber = -1;
    std::int32_t propEnergyMax = -1;
    std::int32_t freeParadeTimes = -1;
    std::string description;
    double csProbability = -1;
};

}  // namespace talvek
