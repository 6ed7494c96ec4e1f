#pragma once

#include "sandbox/player.h"
#include "talvek/msg/arena.h"

namespace sandbox {

// A fight as one of its two sides remembers it.
struct ArenaReport : talvek::Record {
    std::shared_ptr<talvek::SArenaFightInfo> info;
    std::shared_ptr<talvek::SArenaFightRecord> record;
    TALVEK_RECORD(ArenaReport, talvek::Record, "sandbox.ArenaReport", info, record)
};

// How a player stands in the arena.
struct ArenaMemory : talvek::Record {
    std::int32_t points = -1;  // until the arena first looks at the player
    std::shared_ptr<talvek::SArenaUserStatisticInfo> counts =
        std::make_shared<talvek::SArenaUserStatisticInfo>();
    std::vector<std::string> enemyIds, attackedIds;
    bool isMapOld = false;  // from an earlier day; its enemies serve until new ones are drawn
    std::int32_t refreshesToday = 0;
    std::int32_t purchasesToday = 0;
    std::map<std::string, std::vector<std::int32_t>> claimedToday;
    double lastAttackTime = 0;
    double lastRaidTime = 0;  // when the server's lords last attacked the player
    std::vector<std::shared_ptr<ArenaReport>> attacks, defences;  // the oldest first

    TALVEK_RECORD(ArenaMemory, talvek::Record, "sandbox.ArenaMemory", points, counts, enemyIds, attackedIds,
                  isMapOld, refreshesToday, purchasesToday, claimedToday, lastAttackTime, lastRaidTime,
                  attacks, defences)
};

// All players of the arena's level and all lords, in the order of their points, and the fights between them.
// It is made anew for each request.
class Arena {
  public:
    explicit Arena(GameServer& server);

    const std::vector<Player>& ranking() const { return ranking_; }
    std::int32_t rankIndexOf(const Player& player) const;  // -1 below the arena's level
    std::shared_ptr<talvek::SArenaUserSummaryInfo> summaryOf(const Player& player) const;

    // The best, who may be challenged again and again.
    std::vector<Player> trialOpponentsOf(const Player& player) const;
    // Real players who are online come first, then a stronger, a weaker and an even lord. These three are
    // others than before.
    void drawEnemies(Player& player) const;

    // Moves points between the two, and leaves a report with each. Returns the attacker's.
    std::shared_ptr<ArenaReport> fight(Player& attacker, Player& defender);
    // A stronger and a weaker lord attack a player who has been left alone for a while since his first visit.
    void raid(Player& player);

  private:
    void sortByPoints();
    // The three whose fighting number is nearest to that multiple of the player's, in any order.
    std::vector<Player> lordsAround(const Player& player, double strength,
                                    const std::vector<std::string>& leftOut = {}) const;

    GameServer& server_;
    std::vector<Player> ranking_;
};

}  // namespace sandbox
