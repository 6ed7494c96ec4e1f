#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct HeroUiData;

// A hero's large card beside his name, level, experience, commanding points, HP and attack, above his story.
// The hero detail, the handbook and other players' teams show it. It listens to no taps.
class HeroStatsBlock : public DisplayBase {
  public:
    explicit HeroStatsBlock(std::string_view symbol = "HeroStatsBlock") : DisplayBase(symbol) {}

    void setHero(const HeroUiData* hero);                     // null leaves the empty frame
    const stage::NodePointer& card() const { return card_; }  // for the property overlay to borrow

  private:
    stage::NodePointer card_;
};

}  // namespace talvek
