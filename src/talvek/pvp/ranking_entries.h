#pragma once

#include <limits>

#include "talvek/ui/pvp/ranking_ui_data.h"

// From the entries of a ranking, as the server lists them, to its rows.
//
//     RankTies ties;
//     for (const auto& entry : answer.infoList) {
//         auto& row = rows.emplace_back(readRankingRow<LastBRankUiData>(*entry));
//         row.rankNo = ties.rankOf(entry->pvpPt, entry->index);
//     }
namespace talvek {

struct SHeroInfo;

// The server counts places from 0, players from 1.
std::int32_t rankNumberOf(std::int32_t index);

// Equal scores share the rank of the first of them, and the next lower one takes its own place: 1, 2, 2, 4.
class RankTies {
  public:
    // Whoever has the top score is first, whatever his place.
    explicit RankTies(double topScore = std::numeric_limits<double>::infinity()) : score_(topScore) {}

    // For each entry in turn, the best first. Places count from 1.
    std::int32_t rankOf(double score, std::int64_t place);

  private:
    double score_;
    std::int32_t rank_ = 1;
};

// A leader that is missing or unknown leaves the row without a card.
void fillRankingRow(RankingUiData& row, const std::string& userId, const std::string& userName,
                    const SHeroInfo* leader);

// All but the rank and the score.
template <class Row, class Entry>
Row readRankingRow(const Entry& entry) {
    Row row;
    fillRankingRow(row, entry.userId, entry.userName, entry.leader.get());
    return row;
}

}  // namespace talvek
