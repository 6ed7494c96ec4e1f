#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The way to all fights between players.
class PVPEntranceModule : public Module {
  public:
    static PVPEntranceModule& instance();

    void showPVPEntrancePanel();
};

}  // namespace talvek
