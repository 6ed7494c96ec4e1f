#pragma once

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/pvp/boss/boss_ui_data.h"
#include "talvek/ui/pvp/ranking_page.h"

namespace talvek {

// The player's attacks on one boss. A tap on one asks for its replay.
class BossBattleReport : public ListPage {
  public:
    BossBattleReport() { setName("BossBattleReport"); }

    void showReportList(std::vector<BossBattleReportUiData> reports);

  private:
    void onReport(const std::shared_ptr<Record>& report);
};

// The week's ranking by damage to one boss. A tap on a leader's card asks for that player's team.
class BossDamageRank : public RankingPage {
  public:
    BossDamageRank();

    void showRankList(std::vector<BossDamageRankUiData> ranks, const std::string& bossName, double maxDamage);
};

// The rewards for the day's attacks, below the player's best rank of the day.
class BossBonus : public RankingPage {
  public:
    BossBonus();

    void showBonusList(std::vector<BonusUiData> bonuslist);
    void removeListItem(std::string_view id) { removeRow<BonusUiData>(id); }
};

}  // namespace talvek
