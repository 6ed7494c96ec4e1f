#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Fights against other players' lineups.
class ArenaModule : public Module {
  public:
    static ArenaModule& instance();

    void showPanel();
    std::int32_t attackTimesLeft() const;
    void setAttackTimesLeft(std::int32_t times);
    void refreshAfterReconnect();
};

}  // namespace talvek
