#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// Heroes become cards of the next quality.
class HeroQualityUpModule : public Module {
  public:
    static HeroQualityUpModule& instance();

    void showQualityUpPanel();
    std::int32_t qualityUpAmount() const;  // steps that the player's heroes offer now
};

}  // namespace talvek
