#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

struct HeroUiData;

// A hero in full: who stands in the lineup, his bodyguards, equipment and skills.
class HeroDetailModule : public Module {
  public:
    // Where the player comes from, and so where the back button leads.
    enum PreviousPanel {
        PREVIOUS_PANEL_CARDS_BAG_HERO,
        PREVIOUS_PANEL_LEVEL_UP_LIST_HERO,
        PREVIOUS_PANEL_DETAIL_LIST_HERO,
        PREVIOUS_PANEL_FRIEND_LIST,
    };

    static HeroDetailModule& instance();

    void showInSlotHeroDetail(std::int32_t slot);  // of the lineup; it may be empty
    void showHeroDetail(PreviousPanel view, const HeroUiData& hero);
};

}  // namespace talvek
