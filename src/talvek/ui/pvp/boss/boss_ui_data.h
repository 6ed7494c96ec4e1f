#pragma once

#include "talvek/ui/pvp/ranking_ui_data.h"

namespace talvek {

// One world boss. Its row in the list and its own page show the same record.
struct BossUiData : Record {
    std::string id;
    std::string name;
    std::string nickName;     // its title
    std::string commonResID;  // its picture
    bool openStatus = false;
    std::int32_t hpPCT = 0;
    std::string finallyKillPlayerName;  // empty while it lives
    std::int32_t minute = 0;            // until it closes or opens
};

// One attack of the player.
struct BossBattleReportUiData : Record {
    std::string id;  // names its replay
    std::string vsBossName;
    std::string commonResID;  // the boss's picture
    double damage = 0;
    bool isKill = false;
};

// The top ten have only `name`, `damage` and `isMe`.
struct BossDamageRankUiData : RankingUiData {
    double damage = 0;
};

using BossIndexEvent = RowEvent<BossUiData>;
using BossBattleReportEvent = RowEvent<BossBattleReportUiData>;
using BossDamageRankItemEvent = RowEvent<BossDamageRankUiData>;

}  // namespace talvek
