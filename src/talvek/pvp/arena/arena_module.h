#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Fights against other players' lineups.
class ArenaModule : public Module {
  public:
    static ArenaModule& instance();

    void refreshAfterReconnect();
};

}  // namespace talvek
