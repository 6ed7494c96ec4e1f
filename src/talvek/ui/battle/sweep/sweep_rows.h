#pragma once

#include "talvek/ui/battle/battle_list_item.h"

namespace talvek {

// A chapter with the number of its ticked and its five-star stages. It is frozen when there is nothing to
// sweep.
class BattleSweepAwayListItem : public ListItemOf<BattleListItemUiData, CampaignRow> {
  public:
    BattleSweepAwayListItem() : ListItemOf("BattleSweepAwayListItem") {}

    void initData(BattleListItemUiData& chapter) override;
};

// A stage as the campaign shows it, with a tick that each tap flips, also while the row is frozen.
class BattleSweepAwaySubListItem : public BattleSubListItem {
  public:
    BattleSweepAwaySubListItem();

    void initData(BattleSubListItemUiData& stage) override;

  private:
    void onTick();
};

}  // namespace talvek
