#pragma once

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"
#include "talvek/ui/pvp/ranking_page.h"

namespace talvek {

// The player's attacks and defences. A tap on a row replays it; a lost defence offers revenge.
class ArenaBattleReport : public ListPage {
  public:
    ArenaBattleReport() { setName("ArenaBattleReport"); }

    void initData(std::vector<ArenaBattleReportUiData> reports);

  private:
    void onBack();
    void onReport(const std::shared_ptr<Record>& report);
};

// The rewards for today's wins.
class ArenaBonus : public ListPage {
  public:
    explicit ArenaBonus(stage::Callback<void()> back) : back_(std::move(back)) { setName("ArenaBonus"); }

    void showBonusList(std::vector<BonusUiData> bonuslist);
    void removeListItem(std::string_view id);

  private:
    stage::Callback<void()> back_;
};

// The lords with the most points, of all kingdoms or of one.
class ArenaRank : public RankingPage {
  public:
    explicit ArenaRank(stage::Callback<void()> back);

    void showRankList(std::vector<ArenaRankUiData> rows, std::int32_t alliance);  // marks that kingdom's tab

  private:
    stage::Callback<void()> back_;
};

}  // namespace talvek
