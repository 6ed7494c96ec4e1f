#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The way to all shops.
class MallEntranceModule : public Module {
  public:
    static MallEntranceModule& instance();

    void showMallEntrance();
};

}  // namespace talvek
