#pragma once

#include "talvek/core/display/control/list_panel.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

struct TempleFloorUiData {
    std::vector<HeroUiData> guards;
    std::vector<ShareCardData> treasure;
};

// What awaits the player on a floor of the temple: its guards and its treasure, as two pages that a swipe or
// the button at the side turns.
class TempleFloorInfo : public DisplayBase {
  public:
    TempleFloorInfo();

    void initData(TempleFloorUiData floor);

  private:
    void hidePageButtons();
    void showPageButtons();

    std::shared_ptr<ListPanel> list_;
};

// Fills the holder with cards and their names, five in a row, around the holder's own place. Each card stands
// in a cell of its own, so that a motion can move it there.
void layOutTempleRewards(stage::Node& holder, const std::vector<ShareCardData>& rewards);

}  // namespace talvek
