#pragma once

#include "talvek/ui/pvp/lastblood/last_blood_ui_data.h"
#include "talvek/ui/pvp/ranking_page.h"

namespace talvek {

// The fights of the current wave. A tap on one asks for its replay.
class LastBBattleReport : public ListPage {
  public:
    explicit LastBBattleReport(stage::Callback<void()> onBack);

    void initData(std::vector<LastBBattleReportUiData> reports, std::int32_t lastRound);

  private:
    void onReport(const std::shared_ptr<Record>& report);

    stage::Callback<void()> onBack_;
};

// The week's ranking by points. A tap on a leader's card asks for that player's team.
class LastBRank : public RankingPage {
  public:
    explicit LastBRank(stage::Callback<void()> onBack);

    void initData(std::vector<LastBRankUiData> ranks);

  private:
    stage::Callback<void()> onBack_;
};

}  // namespace talvek
