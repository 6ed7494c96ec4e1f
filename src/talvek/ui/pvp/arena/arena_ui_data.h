#pragma once

#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/pvp/ranking_ui_data.h"

// The arena's screens call its points "food".
namespace talvek {

// A row of the map: an opponent, or clouds. The two sides of a fight's result are such records too.
struct ArenaMapUiData : Record {
    std::string id;
    std::optional<HeroUiData> hero;  // the leader; empty on a cloud row
    std::string rankName;            // the official rank
    std::string playerName;
    std::int32_t prestigeRankNo = 0;  // 0 when unranked
    std::int32_t alliance = 0;
    std::int32_t index = 0;  // on the map; -1 for the opponent of a revenge
    std::int32_t cloudsIndex = 0;
    bool isBattle = false;  // an enemy, and no trial opponent
    std::int32_t fightingNumber = 0;
    std::int32_t food = 0;
    std::int64_t amountNum = 0;  // attacks and defences
    double winRate = 0;          // a fraction with two decimals
    std::int64_t battleWinNum = 0;
    std::int64_t defendWinNum = 0;
    std::int64_t battleLoseNum = 0;
    std::int64_t defendLoseNum = 0;
    bool isDisable = false;  // attacked already
};

// Fights of one kind.
struct ArenaTally {
    std::int64_t amount = 0;
    std::int64_t wins = 0;

    std::int64_t losses() const { return amount - wins; }
    std::int64_t winPercent() const { return amount > 0 ? 100 * wins / amount : 0; }
};

// How the player stands, as the main page tells it.
struct ArenaStandingUiData {
    std::int32_t prestigeRank = 0;
    std::int32_t food = 0;
    ArenaTally battles, defences, todayBattles, todayDefences;
    std::int64_t todayBattleLastTimes = 0;
    std::int32_t rewardsNum = 0;
};

struct ArenaBattleReportUiData : Record {
    std::string id;
    std::string vsPlayerName;
    std::optional<HeroUiData> heroCard;
    std::int32_t state = -1;       // BATTLE_WIN or BATTLE_LOSE
    std::int32_t battleType = -1;  // BATTLE_ATTACK or BATTLE_OBSERVE
    std::int32_t rank = -1;        // the opponent's
    std::int32_t food = -1;        // won, or lost when negative
    std::int32_t alliance = -1;
    bool isAttack = false;  // offers revenge
};

struct ArenaRankUiData : RankingUiData {
    std::int32_t food = 0;
};

// The codes of a report.
struct ArenaFightCodes {
    static constexpr std::int32_t BATTLE_WIN = 1, BATTLE_LOSE = 2;
    static constexpr std::int32_t BATTLE_ATTACK = 1, BATTLE_OBSERVE = 2;  // the second is a defence
};

using ArenaBattleEvent = RowEvent<ArenaMapUiData>;
using ArenaBattleReportEvent = RowEvent<ArenaBattleReportUiData>;
using ArenaRankItemEvent = RowEvent<ArenaRankUiData>;

struct ArenaRankChangeAllianceEvent : DisplayEvent {
    ArenaRankChangeAllianceEvent(std::string name, std::int32_t alliance)
        : DisplayEvent(std::move(name)), alliance(alliance) {}

    std::int32_t alliance;
};

}  // namespace talvek
