#pragma once

#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

struct HeroUiData;

// The bag of hero cards and items.
class CardsBagModule : public Module {
  public:
    static CardsBagModule& instance();

    void setSellPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the sale leads
    void onUIClickSellHero();                                              // asks how to sell
    void onHomeCardsBagBtnClicked();

    // All heroes of the player as every list orders them: the lineup, then the others from the best one down.
    std::vector<HeroUiData> getHeroUiDataList() const;
};

}  // namespace talvek
