#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The bag of hero cards and items.
class CardsBagModule : public Module {
  public:
    static CardsBagModule& instance();

    void setSellPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the sale leads
    void onUIClickSellHero();                                              // asks how to sell
    void onHomeCardsBagBtnClicked();
};

}  // namespace talvek
