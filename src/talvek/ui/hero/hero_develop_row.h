#pragma once

#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// A hero in the list of those who can be evolved or strengthened, with how near it is to its next step. One
// that isn't ready looks frozen, but can be chosen to see what it lacks.
class HeroDevelopRow : public ListRowOf<HeroDevelopUiData> {
  public:
    HeroDevelopRow() : ListItemOf("HeroDevelopRow") {}

    void initData(HeroDevelopUiData& hero) override;
};

// The same for a bodyguard, which names its master in place of its attack and HP.
class HeroBodyguardListItem : public HeroDevelopRow {
  public:
    HeroBodyguardListItem();

    void initData(HeroDevelopUiData& guard) override;
};

}  // namespace talvek
