#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The mystery shop, whose goods change.
class RandomShopModule : public Module {
  public:
    static RandomShopModule& instance();

    void refreshByReconnect();
    void showMysterShopPanel(std::int32_t vipLevel);
};

}  // namespace talvek
