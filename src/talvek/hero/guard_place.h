#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace talvek {

class Equip;
class Hero;
struct HeroGuardAttributeStrategyData;
struct HeroGuardCostData;
struct HeroGuardDetailData;

// One place for a bodyguard with one of the player's heroes: who may stand there, what he would change, and
// what he may wear. It is made for one question and not kept.
class GuardPlace {
  public:
    // Empty unless the player has that hero, and the design data gives him that place.
    static std::optional<GuardPlace> find(const std::string& masterId, std::int32_t index);

    Hero& master() const { return *master_; }
    std::shared_ptr<Hero> guard() const;  // null while it is empty
    const HeroGuardDetailData& design() const { return *design_; }
    const HeroGuardAttributeStrategyData& bonuses() const { return *bonuses_; }
    std::shared_ptr<const HeroGuardCostData> cost() const;  // of opening it; null for a free one

    std::vector<std::shared_ptr<Hero>> candidates() const;
    std::vector<std::shared_ptr<Equip>> equipCandidates() const;

    // What the master gains with this hero instead of the present guard.
    struct Gain {
        double add = 0, percent = 0;
    };
    Gain gainWith(const Hero& candidate) const;
    bool isOfLowerQuality(const Hero& candidate) const;  // compared with the present guard
    bool exceedsCommanding(const Hero& candidate) const;

    // After the server has agreed. The card leaves the player's collection, and the one before is lost.
    void open();
    void setGuard(const std::shared_ptr<Hero>& guard);
    void setEquip(const std::shared_ptr<Equip>& equip);

  private:
    GuardPlace() = default;

    std::shared_ptr<Hero> master_;
    std::int32_t index_ = 0;
    std::string costStrategyId_;
    std::shared_ptr<const HeroGuardDetailData> design_;
    std::shared_ptr<const HeroGuardAttributeStrategyData> bonuses_;
};

}  // namespace talvek
