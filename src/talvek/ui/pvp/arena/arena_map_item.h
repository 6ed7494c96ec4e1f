#pragma once

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"

namespace talvek {

// A lord of the arena on a plate: leader, name, official rank, prestige rank and kingdom.
class ArenaPlayerBlock : public DisplayBase {
  public:
    ArenaPlayerBlock() : DisplayBase("ArenaPlayerBlock") {}

    void setPlayer(const ArenaMapUiData& player);
};

// A stretch of the map, with an opponent and his tower, or with clouds.
class ArenaMapItem : public ListItemOf<ArenaMapUiData> {
  public:
    static constexpr int HEIGHT = 300;

    ArenaMapItem() : ListItemOf("ArenaMapItem") {}

    void initData(ArenaMapUiData& row) override;
    void updateData(const std::shared_ptr<ArenaMapUiData>& row);  // the tower keeps its place

    stage::Point getPlayerMcPoint() const { return child("playerMc").toStage({0, 0}); }
    void showOrHidePanlyerMc(bool shown);  // also when the row is drawn again

  private:
    void showRow(const ArenaMapUiData& row);
    void showArt(std::string_view holder, const std::string& art);

    bool isPlayerShown_ = true;
};

}  // namespace talvek
