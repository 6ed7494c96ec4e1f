#pragma once

#include "talvek/ui/pvp/ranking_ui_data.h"
#include "talvek/ui/share/list_page.h"

namespace talvek {

// A list page with the player's own strip above its rows: his score, his rank, and a button that swaps the
// whole page for the rewards by rank. Rankings are shown on it, and any list that goes with a rank.
//
//     auto& page = showPage<RankingPage>(RankingPage::Captions{.rankNumber = StringTable::…, …});
//     page.showRanking({.title = …, .records = rows, .rows = &rowsOf<ArenaRankItem>, .onBack = …});
//     page.setMyself(points, isListed, rankNo);
//     page.initViewRewardData(readRankRewardUiData(ArenaManager::instance().rankRewards));
class RankingPage : public ListPage {
  public:
    struct Captions {
        std::string_view score;             // the key of what is counted
        std::string_view rankNumber;        // the key of a text with "$rankNo"
        std::string_view rewardTitle = {};  // a key; without it there is no view of rewards
        std::string_view rewardIcon = "lastB_rank_title_icon";
    };

    explicit RankingPage(const Captions& captions, Tabs tabs = {});

    void setSize(double width, double height) override;
    // All rows on one page, and none lights up. Other lists take `showList`, with the strip as their
    // `header`.
    SingleSelectListPanel& showRanking(List list);
    const stage::NodePointer& ownStrip() const { return ownStrip_; }
    // The score is empty for a player who is only known not to be on the list.
    void setMyself(std::optional<double> score, bool isListed, std::int32_t rankNo = 0);
    void initViewRewardData(std::vector<RankRewardUiData> ranges) { ranges_ = std::move(ranges); }
    void closeRewardView();

  private:
    void openRewardView();
    void setRewardViewShown(bool shown);

    Captions captions_;
    std::vector<RankRewardUiData> ranges_;
    stage::NodePointer ownStrip_;
    std::shared_ptr<ListPage> rewardView_;
};

}  // namespace talvek
