#pragma once

#include "talvek/ui/pvp/ranking/fight_ranking_ui_data.h"
#include "talvek/ui/pvp/ranking_rows.h"

namespace talvek {

// A row of the fighting-power ranking. Beside what all rankings show it has the player's official rank and a
// button to like him. Its refreshes change what is shown, and not its record.
class FightRankingItem : public RankingRowOf<FightRankingUiData> {
  public:
    // Both are a FightRankingItemEvent.
    static constexpr const char* EVENT_ITEM_CLICK = "event_panel_fight_ranking_item_click";
    static constexpr const char* EVENT_PRAISE_CLICK = "event_panel_fight_ranking_praise_click";

    FightRankingItem();

    void initData(FightRankingUiData& row) override;
    // The money rises from the button.
    void refreshPraiseNum(std::int32_t praiseNum, std::int32_t getMoney = 0);
    void refreshFightNumber(std::int32_t fightNumber);

  private:
    void endPraiseAni() { child("ani").removeChildren(); }
};

}  // namespace talvek
