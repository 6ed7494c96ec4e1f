#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// The player's office, with its salary and patrols.
class RankModule : public Module {
  public:
    static RankModule& instance();

    void showRankPanel();
    std::int32_t paradeAmount();  // patrols left today
};

}  // namespace talvek
