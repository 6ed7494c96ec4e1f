#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Equipment: what heroes wear, how it is strengthened and sold.
class EquipModule : public Module {
  public:
    static EquipModule& instance();

    void setSellPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the sale leads
    void showSellList();
    void showEquipBagList();
    void showInSlotEquipDetail(std::int32_t slot);
};

}  // namespace talvek
