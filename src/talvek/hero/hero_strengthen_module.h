#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// Heroes gain stars.
class HeroStrengthenModule : public Module {
  public:
    static HeroStrengthenModule& instance();

    void showStrengthenPanel();
    std::int32_t strengthenAmount() const;  // steps that the player's heroes offer now
};

}  // namespace talvek
