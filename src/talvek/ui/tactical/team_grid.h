#pragma once

#include <memory>
#include <string>
#include <vector>

#include "stage/node.h"

namespace talvek {

struct HeroUiData;

// A team by battle position; null for a free one.
using TeamUiData = std::vector<std::shared_ptr<HeroUiData>>;

// The six battle positions before a fight, the front row above the back row. The player swaps two of them by
// dragging one's card onto the other. The campaign's tactics panel and the common one both show it.
class TeamGrid : public stage::Node {
  public:
    static constexpr int TEAM_NUM = 6;
    static constexpr int REINFORCEMENT_SLOT = 10;  // `heroInSlot` of another player's hero

    TeamGrid();

    void initData(TeamUiData heros);  // the first six are drawn
    void clear() { initData({}); }
    void fitCards();  // to the height that the layout gave the two rows
    // One for each entry that `initData` was given, after the player's swaps.
    std::vector<std::string> heroIds() const;

  private:
    stage::Node& slot(int position) const;
    int slotAt(stage::Point onStage) const;  // -1 outside all
    void drawCard(int position);
    void drawTxt(int position, const HeroUiData* hero);

    void pressed(stage::PointerEvent& event);
    void moved(stage::PointerEvent& event);
    void released(stage::PointerEvent& event);
    void endDrag();

    TeamUiData heros_;
    int dragged_ = -1;
    int finger_ = 0;
    stage::Point grip_;  // from the dragged card's corner to the finger
};

}  // namespace talvek
