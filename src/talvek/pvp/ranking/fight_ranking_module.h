#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The players with the most combat power.
class FightRankingModule : public Module {
  public:
    static FightRankingModule& instance();

    void showFightRanking();
    void refreshAfterReconnect();
};

}  // namespace talvek
