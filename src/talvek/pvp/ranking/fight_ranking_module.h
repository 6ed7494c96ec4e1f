#pragma once

#include <optional>

#include "talvek/core/system/module.h"
#include "talvek/game/held_answer.h"
#include "talvek/msg/ranking.h"
#include "talvek/ui/pvp/ranking/fight_ranking_ui_data.h"

namespace talvek {

// The board of the players with the most fighting power. The player enters his own number by hand, likes
// others for a little money, and looks at their teams. The hub leads here.
class FightRankingModule : public Module {
  public:
    static constexpr double MIN_REQUEST_INTERVAL = 10'000;

    static FightRankingModule& instance();
    FightRankingModule();

    void showFightRanking();
    void refreshAfterReconnect();

  private:
    void showBoard();
    std::optional<int> rowOf(const std::string& userId) const;

    void onBack();
    void onSubmit();
    void onPraise(const FightRankingItemEvent& event);
    void onItemClick(const FightRankingItemEvent& event);

    void onList(const SFtRankingShowListResp& answer);
    void onUploaded(const SFtRankingUploadNumResp& answer);
    void onLiked(const SFtRankingLikeResp& answer);
    void onDetail(const SFtRankingShowDetailResp& answer);

    HeldAnswer<SFtRankingShowListResp> msgRankingList_{MIN_REQUEST_INTERVAL, NewConnection::keeps};
    double uploadTime_ = -1;  // by the server's clock
};

}  // namespace talvek
