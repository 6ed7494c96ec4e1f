#pragma once

#include "talvek/msg/arena.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"

// The server's records of the arena, as its pages show them. Empty entries are skipped.
namespace talvek::arena {

ArenaMapUiData readMapRecord(const SArenaUserSummaryInfo& lord, std::int32_t index, bool isEnemy);
// The trial opponents, two rows of clouds, the enemies.
std::vector<ArenaMapUiData> readMap(const SArenaShowMainPageResp& page);
// The player as he stands after that fight.
ArenaMapUiData readOwnRecord(const SArenaFightInfo& fight);
std::int32_t pointsAfter(const SArenaFightInfo& fight);

// All but the count of rewards.
ArenaStandingUiData readStanding(const SArenaShowMainPageResp& page, std::int32_t extraAttacks);
// Enters a purchase into the statistics, so that the standing shows that many attacks.
void setAttacksLeft(SArenaShowMainPageResp& page, std::int32_t extraAttacks, std::int32_t left);

// First the defences that call for revenge, then all other fights; each group the oldest first.
std::vector<ArenaBattleReportUiData> readReports(const SArenaGetRecordList& list);
std::vector<ArenaRankUiData> readRanking(const SArenaGetRankList& list, std::int32_t alliance);

}  // namespace talvek::arena
