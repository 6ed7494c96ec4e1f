#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct ChangeBattleArrayEvent;
struct SBattleArrayChangeResponse;
struct SBattleArrayRefreshResponse;
struct SBattleArrayUpdateResponse;

// The choice of a formation, each with a lineup of its own. They are opened one after the other, by level and
// for a price; the server decides, and the home screen shows the result.
class BattleArrayModule : public Module {
  public:
    static BattleArrayModule& instance();
    BattleArrayModule();

    void showPanel();

  private:
    void onFormationClick(const ChangeBattleArrayEvent& event);
    void onOpeningConfirmed(std::int32_t type, std::int32_t money, std::int32_t cash);
    void onChange(const SBattleArrayChangeResponse& answer);
    void onRefresh(const SBattleArrayRefreshResponse& push);
    void onUpdate(const SBattleArrayUpdateResponse& push);
};

}  // namespace talvek
