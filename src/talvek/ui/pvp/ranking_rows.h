#pragma once

#include "talvek/ui/pvp/ranking_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// A row of any ranking: medal or rank, the leader's card, the name, the mark on the player's own row, and a
// score. A row with more in it has a symbol of its own, with the children "lord" and "score" of "RankingRow".
class RankingRow : public ListRow {
  public:
    using ListRow::ListRow;

  protected:
    void showLord(const RankingUiData& lord);
    void showScore(double score);
};

// A tap on its card raises a RowEvent<Data> of the given name.
//
//     struct ArenaRankItem : RankingRowOf<ArenaRankUiData> {
//         ArenaRankItem() : RankingRowOf(PanelArena::EVENT_PANEL_ARENA_RANK_SMALL_CARD_CLICK) {}
//         void initData(ArenaRankUiData& row) override { showLord(row); showScore(row.food); }
//     };
template <class Data>
class RankingRowOf : public ListItemOf<Data, RankingRow> {
  public:
    explicit RankingRowOf(const char* cardEvent, std::string_view symbol = "RankingRow")
        : ListItemOf<Data, RankingRow>(symbol) {
        raiseOnOwnTap("lord.small_card", cardEvent);
    }

  protected:
    void raiseOnOwnTap(std::string_view childPath, const char* event) {
        this->onOwnTap(childPath, {this, event, [this, event] {
                                       if (const auto row = this->data())
                                           this->invokeCallback(RowEvent<Data>(event, row));
                                   }});
    }
};

// What one range of ranks is paid.
class RankViewRewardItem : public ListItemOf<RankRewardUiData> {
  public:
    static constexpr int HEIGHT = 126;

    RankViewRewardItem() : ListItemOf("RankViewRewardItem") {}

    void initData(RankRewardUiData& range) override;

  private:
    void showCurrency(std::string_view group, std::int32_t least, std::int32_t most);
};

}  // namespace talvek
