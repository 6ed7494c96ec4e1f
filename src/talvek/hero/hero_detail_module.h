#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// A hero in full: who stands in the lineup, his bodyguards, equipment and skills.
class HeroDetailModule : public Module {
  public:
    static HeroDetailModule& instance();

    void showInSlotHeroDetail(std::int32_t slot);  // of the lineup; it may be empty
};

}  // namespace talvek
