#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct SBuyVipDataResponse;
struct SResetVipLevel;
struct VIPItemEvent;

// The VIP screen and its gifts, and the player's rise to a new level, which the server decides. What a level
// allows in other features stands in VipManager.
class VIPModule : public Module {
  public:
    static VIPModule& instance();
    VIPModule();

    void showPanel();

  private:
    void showLevels();
    void showShop();
    void refresh();  // the tab on show
    void onBack();
    void onItemClick(const VIPItemEvent& event);
    void onBuyResponse(const SBuyVipDataResponse& answer);
    void onResetVipLevel(const SResetVipLevel& news);
};

}  // namespace talvek
