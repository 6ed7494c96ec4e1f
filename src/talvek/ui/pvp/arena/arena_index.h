#pragma once

#include "talvek/core/display/control/list_panel.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"

namespace talvek {

// The arena's main page: how the player stands, the map of his opponents, and the ways to the other pages.
class ArenaIndex : public DisplayBase {
  public:
    using RowCallback = stage::Callback<void(ListItemEvent&)>;
    explicit ArenaIndex(RowCallback rowTapped);

    void setSize(double width, double height) override;  // ahead of the map

    void setPlayer(const std::string& playName, const std::string& rankName, std::int32_t alliance);
    void setStanding(const ArenaStandingUiData& standing);
    void setRewardsNum(std::int32_t count);

    // It opens at its lower end, where the enemies are. With the same opponents as before it stays where the
    // player has scrolled to.
    void setBattleMapList(std::vector<ArenaMapUiData> list);
    void refreshBattleMap(const ArenaMapUiData& data, int index);
    bool isAttackable(const ArenaMapUiData& opponent) const;  // he is on the map, and not beaten yet

  private:
    void setPrestigeRank(std::int32_t rank);
    void showTally(std::string_view column, const ArenaTally& tally);
    void showTips();
    void hideTips() { child("tips").setVisible(false); }
    void onRow(ListItemEvent& event) { rowTapped_(event); }

    RowCallback rowTapped_;
    std::vector<std::shared_ptr<ArenaMapUiData>> rows_;
    std::shared_ptr<ListPanel> map_;
    int pageHeight_ = 960;
};

}  // namespace talvek
