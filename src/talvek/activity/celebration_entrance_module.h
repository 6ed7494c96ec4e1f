#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// The way to all events that are on.
class CelebrationEntranceModule : public Module {
  public:
    static CelebrationEntranceModule& instance();

    void showCelebrationEntrancePanel();
    std::int32_t activityAmount();  // events that are on
};

}  // namespace talvek
