#pragma once

#include "talvek/ui/pvp/ranking_ui_data.h"

namespace talvek {

// How the wave stands that the server is fighting.
struct LastBWaveUiData {
    std::int32_t winTimes = 0;
    std::int32_t comboTimes = 0;
    std::int32_t loseTimes = 0;
    std::int32_t roundLeft = 0;
};

// One fight of the wave.
struct LastBBattleReportUiData : Record {
    std::string date;  // with `wave` and `round` it names the fight's replay
    std::int32_t wave = 0;
    std::int32_t round = 0;
    std::string vsPlayerName;
    std::int32_t state = -1;  // a PanelLastBlood::Report
    std::int32_t ComboTimes = 0;
    std::int32_t pvpPtComboA = 0;  // the points that the combo added
    std::int32_t roundUsed = 0;
    std::int32_t exp = 0;
    std::int32_t pvpPoint = 0;
    std::int32_t money = 0;
    bool isNew = false;
};

struct LastBRankUiData : RankingUiData {
    std::int32_t pvpPoint = 0;
};

using LastBBattleReportEvent = RowEvent<LastBBattleReportUiData>;
using LastBRankItemCardClickEvent = RowEvent<LastBRankUiData>;

}  // namespace talvek
