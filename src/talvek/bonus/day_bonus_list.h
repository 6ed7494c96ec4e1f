#pragma once

#include "talvek/bonus/bonus_data.h"

namespace talvek {

// The rows of the bonus centre's first tab, as the player stands now: the daily lines of month card and
// legend box, and of every other kind the next bonus that isn't fully received. Completed rows come first.
class DayBonusList {
  public:
    std::vector<BonusIntegrateData> build();

  private:
    const BonusManager::Bonuses& readOffers(int32_t type);
    std::vector<BonusIntegrateData> getUnreceivedBonus(int32_t type);

    std::map<int32_t, BonusManager::Bonuses> offers_;  // by type
};

}  // namespace talvek
