#pragma once

#include <array>

#include "talvek/game/property_values.h"

namespace talvek {

class Hero;
class Equip;
struct Lineup;

// The attributes of a hero while they add up: what it has itself, and what its place in a lineup gives it.
// Whole numbers are cut after each addition.
class HeroAttributes {
  public:
    enum class HitPoints { whole, exact };

    // The hero's attributes with the equipment, rank, books and formation of the lineup, if it stands there.
    static HeroAttributes inLineup(const Hero& hero, const Lineup& lineup,
                                   HitPoints hitPoints = HitPoints::whole);

    double operator[](std::int32_t property) const { return values_[property]; }
    double fightingNumber() const;  // not cut yet

  private:
    explicit HeroAttributes(const Hero& hero, HitPoints hitPoints);
    void add(const PropertyValues& bonus);
    void addEquip(const Equip& equip);
    void add(std::int32_t property, double value);

    const Hero& hero_;
    HitPoints hitPoints_;
    std::array<double, 20> values_{};  // by property id
};

}  // namespace talvek
