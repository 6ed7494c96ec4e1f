#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// The lists of campaigns, chapters and battles.
class BattleListModule : public Module {
  public:
    static BattleListModule& instance();

    void setInstType(std::int32_t type);  // shows the list of that type
    void showList();
    void initCurrPanelState();  // next time it opens on the normal campaign
};

}  // namespace talvek
