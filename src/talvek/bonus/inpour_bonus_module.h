#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct ItemCardItemClickEvent;
struct SInpourBonusError;
struct SInpourBonusResponse;

// Rewards for all the gold that the player has ever bought, behind the celebrations' hub. Its tiers are
// bonuses of BonusManager, and what was received is kept with the bonus centre's.
class InpourBonusModule : public Module {
  public:
    static InpourBonusModule& instance();
    InpourBonusModule();

    void showPanel();

  private:
    void refreshPanel();
    void onReceiveAll();
    void onCard(const ItemCardItemClickEvent& event);
    void onResponse(const SInpourBonusResponse& answer);
    void onError(const SInpourBonusError& error);
};

}  // namespace talvek
