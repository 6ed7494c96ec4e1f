#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace talvek {

class Instance;
class User;

// What a sweep of the ticked stages will do and cost, with the player's switches and VIP level as they are
// now. Tries that can be bought count in full, even if some of them were bought already.
class SweepEstimate {
  public:
    // An empty chapter means all of them.
    SweepEstimate(User& user, const std::string& chapterId, std::int32_t legendBoxSweeps);

    std::int32_t userSelectInstListSweepTime() const;
    std::int32_t freeSweepsLeft() const;
    std::int32_t totalCash() const;

  private:
    struct Stage {
        std::int32_t sweeps, energy, triesCash;
    };
    Stage estimate(const Instance& stage) const;
    std::int32_t sum(std::int32_t Stage::* amount) const;
    std::int32_t needBuyEnergyValue() const;
    std::int32_t buyEnergyCost(std::int32_t energy) const;
    std::int32_t needSweepInstExtraTime() const;

    const User& user_;
    std::int32_t freeSweeps_, extraSweepCost_ = 0;
    std::vector<Stage> stages_;
};

// Whether a stage has tries left, or VIP tries that aren't bought yet.
bool hasTriesToSweep(const Instance& stage, std::int32_t vipLevel);

}  // namespace talvek
