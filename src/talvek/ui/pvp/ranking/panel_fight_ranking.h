#pragma once

#include "talvek/ui/pvp/ranking/fight_ranking_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class FightRankingItem;
class RankingPage;

// The board of fighting power, with the player's own line and the rewards by rank. FightRankingModule fills
// it.
class PanelFightRanking : public PagedPanel {
  public:
    static constexpr const char* EVENT_BACK = "event_panel_fight_ranking_back";
    static constexpr const char* EVENT_SUBMIT_CLICK = "event_panel_fight_ranking_submit_click";

    PanelFightRanking();

    void showRankList(std::vector<FightRankingUiData> data, std::int32_t currentNumber);
    void setMyselfCombatPower(std::int32_t num, bool isListed, std::int32_t rankNo);
    void initViewRewardData(std::vector<RankRewardUiData> data);
    // Changes the row at that position.
    void refreshPraiseNum(std::int32_t praiseNum, std::int32_t getMoney, int index);
    void refreshFightNumber(std::int32_t fightNumber, int index);

  private:
    RankingPage& board();
    std::shared_ptr<FightRankingItem> row(int index);
};

}  // namespace talvek
