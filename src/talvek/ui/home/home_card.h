#pragma once

#include "talvek/ui/hero/card_large.h"

namespace talvek {

// A hero's large card away from the battle: without health and special power.
class HomeCard : public CardLarge {
  public:
    HomeCard() {
        for (const char* part : {"cardHPBar", "cardHPBarBg", "pointBasePos", "cardPointBg"})
            removeChild(child(part));
    }

    int32_t pos = 0;  // the slot of the lineup that it stands in
};

}  // namespace talvek
