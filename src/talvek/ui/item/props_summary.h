#pragma once

#include <cstdint>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct ShareCardData;

// What every row of an item or a scroll shows: the small card, the name on its colour, and the description up
// to its first "。".
class PropsSummary : public DisplayBase {
  public:
    PropsSummary() : DisplayBase("PropsSummary") {}

    void initData(const ShareCardData& card);
    void initScroll(const ShareCardData& scroll);  // with the sign of what it makes
};

// The sign of helmets (1), armour (2) or weapons (3); null for another number.
stage::NodePointer equipSlotIcon(std::int32_t equipType);

}  // namespace talvek
