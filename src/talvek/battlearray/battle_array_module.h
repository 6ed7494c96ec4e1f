#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct SBattleArrayRefreshResponse;
struct SBattleArrayUpdateResponse;

// The choice of a formation, each with a lineup of its own.
class BattleArrayModule : public Module {
  public:
    static BattleArrayModule& instance();
    BattleArrayModule();

    void showPanel();

  private:
    void onRefresh(const SBattleArrayRefreshResponse& push);
    void onUpdate(const SBattleArrayUpdateResponse& push);
};

}  // namespace talvek
