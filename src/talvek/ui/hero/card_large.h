#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct HeroUiData;

// The large card of a hero, as he stands in a battle. It is drawn from its fields: who doesn't have a view
// record sets them and calls `init`. Once drawn, it is one picture that fades as a whole.
class CardLarge : public DisplayBase {
  public:
    CardLarge();

    void initByHeroUiData(const HeroUiData& hero);
    virtual void init();

    void setHeroLv(int32_t level);  // shows at once

    std::string heroID;
    std::string heroName;
    std::string heroResID;
    int32_t alliance = 0;
    int32_t color = 1;
    int32_t strengthenLv = 0;
    int32_t highStrengthenLv = 0;
    bool highStrengthenIsOpen = false;
    int32_t profession = 1;
};

}  // namespace talvek
