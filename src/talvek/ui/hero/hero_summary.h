#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct HeroUiData;

// What every row of a hero shows: the small card, the name with its stars, attack and HP, formations and
// bodyguards. It leaves the right third of the row free.
class HeroSummary : public DisplayBase {
  public:
    HeroSummary() : DisplayBase("HeroSummary") {}
    void initData(const HeroUiData& hero);

  private:
    void showName(const HeroUiData& hero);
};

// The summary, and at the right what the card gives when it is swallowed, or else its price, or else its
// level.
class HeroListItemData : public DisplayBase {
  public:
    HeroListItemData();
    void initData(const HeroUiData& hero);
};

// The summary, and at the right the commanding points that the hero takes.
class HeroInSlotItemData : public DisplayBase {
  public:
    HeroInSlotItemData() : DisplayBase("HeroInSlotItemData") {}
    void initData(const HeroUiData& hero);
};

}  // namespace talvek
